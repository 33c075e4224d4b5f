import { TestBed } from '@angular/core/testing';
import { PopUp } from '../../../core/pop-ups.service';
import { settled } from '../../../../testing/test-app';
import { ImageShowComponent } from './image-show.component';

it('lets the picture in view be deleted, keeps it when it stays, and closes after the last one', async () => {
  const close = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({ providers: [{ provide: PopUp, useValue: { close } }] });
  const fixture = TestBed.createComponent(ImageShowComponent);
  const remove = vi.fn((image: string) => Promise.resolve(image !== 'kept'));
  fixture.componentRef.setInput('images', ['A', 'kept', 'B']);
  fixture.componentRef.setInput('index', 2);
  fixture.componentRef.setInput('remove', remove);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  const tap = async () => {
    screen.querySelector<HTMLElement>('ion-button[color=danger]')!.click();
    await settled();
  };
  await tap();
  await tap();
  expect(remove.mock.calls).toEqual([['B'], ['kept']]);
  remove.mockResolvedValue(true);
  await tap();
  expect(close).not.toHaveBeenCalled();
  await tap();
  expect({ removed: remove.mock.lastCall, closed: close.mock.calls.length }).toEqual({ removed: ['A'], closed: 1 });
});
