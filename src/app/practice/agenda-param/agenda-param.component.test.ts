/*
 * Checks that the menu closes when the settings are opened, and that the doctor's details are read
 * again just when the profile editor reports a change.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { openedPanel, TestApp } from '../../../testing/test-app';
import { AgendaStart } from '../../agenda/agenda/agenda-start';
import { Panels } from '../../core/panels';
import { PopUp } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';
import { AgendaParamComponent } from './agenda-param.component';

// Undefined stands for an editor that was closed without a result; it must count as no change.
it.each([
  [{ change: true }, 1],
  [{ change: false }, 0],
  [undefined, 0],
])('after a visit to the profile that ended with %o the agenda reads the doctor anew: %i', async (result, reads) => {
  const close = vi.fn(() => Promise.resolve());
  new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close } },
      { provide: Panels, useValue: { profileEditor: () => openedPanel(result) } },
    ],
  );
  // The spy is set before the component is shown and answers null, so the real read doesn't run.
  const read = vi.spyOn(TestBed.inject(AgendaStart), 'getDetailsMedecin').mockResolvedValue(null);
  await (await show(AgendaParamComponent)).tap('Paramètres');
  // Both counts are compared at once: the menu closes one time in all three cases, while the reads
  // follow the result.
  expect({ closed: close.mock.calls.length, reads: read.mock.calls.length }).toEqual({ closed: 1, reads });
  // Opening the menu stores nothing.
  expect(await TestBed.inject(DeviceStore).get('googleAutoSynch')).toBeNull();
});
