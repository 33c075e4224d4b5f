import { TestBed } from '@angular/core/testing';
import { openedPanel, settled, TestApp } from '../../../testing/test-app';
import { Panels } from '../../core/panels.service';
import { PopUp } from '../../core/pop-ups.service';
import { StoreService } from '../../core/store.service';
import { DeviceStore } from '../../device/store';
import { AgendaParamComponent } from './agenda-param.component';

it.each([[{ change: true }, 'reload'], [{ change: false }, undefined], [undefined, undefined]])('after a visit to the profile that ended with %o the agenda is told: %s', async (result, action) => {
  const close = vi.fn(() => Promise.resolve());
  new TestApp([], [{ provide: PopUp, useValue: { close } }, { provide: Panels, useValue: { profileEditor: () => openedPanel(result) } }]);
  const fixture = TestBed.createComponent(AgendaParamComponent);
  await fixture.whenStable();
  const [settings] = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')].filter(({ textContent }) => textContent.includes('Paramètres'));
  settings!.click();
  await settled();
  expect([close.mock.calls.length, TestBed.inject(StoreService).DashDoctorReciver.value?.action]).toEqual([1, action]);
  // Opening the menu stores nothing.
  expect(await TestBed.inject(DeviceStore).get('googleAutoSynch')).toBeNull();
});
