/*
 * Runs the viewer over three pictures, opened on the last, and follows which picture each tap on
 * the delete button hands to `remove`.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../../testing/screen';
import { PopUp } from '../../../core/pop-ups.service';
import { ImageShowComponent } from './image-show.component';

it('lets the picture in view be deleted, keeps it when it stays, and closes after the last one', async () => {
  const close = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({ providers: [{ provide: PopUp, useValue: { close } }] });
  const remove = vi.fn((image: string) => Promise.resolve(image !== 'kept'));
  const screen = await show(ImageShowComponent, { images: ['A', 'kept', 'B'], index: 2, remove });
  const tap = () => screen.tap('Supprimer');
  await tap();
  await tap();
  expect(remove.mock.calls).toEqual([['B'], ['kept']]);
  // From here `remove` answers true each time: the list shrinks from A and kept to A, then to
  // nothing, and only the empty list may close the pop-up.
  remove.mockResolvedValue(true);
  await tap();
  expect(close).not.toHaveBeenCalled();
  await tap();
  expect({ removed: remove.mock.lastCall, closed: close.mock.calls.length }).toEqual({ removed: ['A'], closed: 1 });
});
