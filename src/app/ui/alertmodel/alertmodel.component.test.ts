/*
 * Checks that the alert takes over the back button on creation and gives it back in
 * `ionViewWillLeave`, by replacing the BackButton service with a spy that returns a release
 * function.
 */
import { TestBed } from '@angular/core/testing';
import { BackButton } from '../../device/back-button';
import { AlertmodelComponent } from './alertmodel.component';

it('blocks the back button until it begins to close', () => {
  const release = vi.fn();
  const handle = vi.fn(() => release);
  TestBed.configureTestingModule({ providers: [{ provide: BackButton, useValue: { handle } }] });
  const alert = TestBed.createComponent(AlertmodelComponent).componentInstance;
  // Creating the component is enough; no change detection has run yet.
  expect(handle).toHaveBeenCalledWith(9999, expect.any(Function));
  expect(release).not.toHaveBeenCalled();
  alert.ionViewWillLeave();
  expect(release).toHaveBeenCalled();
});
