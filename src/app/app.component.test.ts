/*
 * Builds the root component with the providers the app really starts with and checks the id of its
 * page outlet.
 */
import { TestBed } from '@angular/core/testing';
import { AppComponent } from './app.component';
import { appConfig } from './app.config';

it('opens with the page outlet that the side menus belong to', async () => {
  TestBed.configureTestingModule({ providers: appConfig.providers });
  const fixture = TestBed.createComponent(AppComponent);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('ion-router-outlet')?.id).toBe('main-content');
});
