import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/app.component';
import { appConfig } from './app/app.config';

// Most people's first screen arrives while the app asks for its settings.
void import('./app/pages/user-dashbord/user-dashbord.page');

bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => {
  console.error(error);
  document.getElementById('start-bar')?.setAttribute('hidden', '');
  document.getElementById('start-failed')?.removeAttribute('hidden');
});
