/*
 * Runs three set-up calls and only then starts the root component, so they come before its first
 * screen.
 */
import './app/shell/with-the-app';
import { bootstrapApplication } from '@angular/platform-browser';
import { ignoreSecondTaps } from './app/core/second-tap';
import { AppComponent } from './app/shell/app.component';
import { appConfig } from './app/shell/app.config';
import { answerTaps } from './app/ui/answer-taps';
import { leaveFieldWithKeyboard } from './app/ui/keyboard';

ignoreSecondTaps();
answerTaps();
leaveFieldWithKeyboard();

bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => {
  console.error(error);
  dispatchEvent(new Event('startfailed'));
  // After a failed start, the browser's next `online` event loads the whole page anew.
  addEventListener('online', () => location.reload());
});
