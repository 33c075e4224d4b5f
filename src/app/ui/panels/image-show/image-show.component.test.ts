import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PopUp, PopUps } from '../../../core/pop-ups.service';
import { Requests } from '../../../core/requests.service';
import { Session } from '../../../core/session.service';
import { ImageShowComponent } from './image-show.component';

function open(images: string[]) {
  const replies: Record<string, { resolve: () => void; reject: () => void }> = {};
  const write = (_: string, { delphoto }: { delphoto: string }) => new Promise<void>((resolve, reject) => (replies[delphoto] = { resolve, reject }));
  const popUp = { close: vi.fn().mockResolvedValue(undefined) };
  const popUps = { toast: vi.fn().mockResolvedValue(undefined), ask: () => Promise.resolve(true) };
  TestBed.configureTestingModule({
    providers: [
      { provide: Requests, useValue: { write } }, { provide: Session, useValue: { medecin: () => null, medecinData: signal(null) } },
      { provide: PopUp, useValue: popUp }, { provide: PopUps, useValue: popUps },
    ],
  });
  const fixture = TestBed.createComponent(ImageShowComponent);
  fixture.componentRef.setInput('images', images);
  fixture.componentRef.setInput('from', 0);
  const viewer = fixture.componentInstance;
  const tapDelete = async (position: number) => { void viewer['delete'](position); await vi.waitFor(() => expect(replies[images[position]!]).toBeDefined()); };
  return { replies, popUp, popUps, tapDelete };
}

it('removes the photos that were deleted, whichever reply comes first', async () => {
  const images = ['A', 'B', 'C'];
  const { replies, tapDelete } = open(images);
  await tapDelete(0);
  await tapDelete(1);
  replies['A']!.resolve();
  await vi.waitFor(() => expect(images).toEqual(['B', 'C']));
  replies['B']!.resolve();
  await vi.waitFor(() => expect(images).toEqual(['C']));
});

it('keeps a photo whose deletion failed, and closes after the last one', async () => {
  const images = ['A'];
  const { replies, popUp, popUps, tapDelete } = open(images);
  await tapDelete(0);
  replies['A']!.reject();
  await Promise.resolve();
  expect([images, popUps.toast.mock.calls]).toEqual([['A'], []]);
  delete replies['A'];
  await tapDelete(0);
  expect(popUp.close).not.toHaveBeenCalled();
  replies['A']!.resolve();
  await vi.waitFor(() => expect(popUp.close).toHaveBeenCalled());
  expect(popUps.toast).toHaveBeenCalledWith('Photo supprimée avec succès');
});
