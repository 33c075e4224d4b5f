/*
 * Puts the directive on an image whose address is a signal, and sends the error, load and online
 * events by hand. What counts is the `src` and the fit that the image is left with.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FallbackPictureDirective } from './fallback-picture.directive';

@Component({ imports: [FallbackPictureDirective], template: '<img [src]="photo()" appFallbackPicture="drawing.svg" alt="" />' })
class Host {
  readonly photo = signal('photo.jpg');
}

async function open(online: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online);
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const picture = (fixture.nativeElement as HTMLElement).querySelector('img')!;
  // Without a network the drawing fails too.
  for (const _time of [1, 2]) picture.dispatchEvent(new Event('error'));
  // The first error puts the drawing in; the second finds the drawing already there and must
  // change nothing.
  expect(picture.getAttribute('src')).toBe('drawing.svg');
  return { fixture, picture };
}

// Only a photo that failed without a network leaves a listener behind, so with a network the
// online event changes nothing.
it.each([
  [true, 'drawing.svg'],
  [false, 'photo.jpg'],
])('a photo that fails (with a network: %s) is %s once there is one', async (online, expected) => {
  const { picture } = await open(online);
  dispatchEvent(new Event('online'));
  expect(picture.getAttribute('src')).toBe(expected);
});

it('the next photo in its place fills it, and stays when the network comes back', async () => {
  const { fixture, picture } = await open(false);
  picture.dispatchEvent(new Event('load'));
  expect(picture.style.objectFit).toBe('contain');
  fixture.componentInstance.photo.set('next.jpg');
  await fixture.whenStable();
  picture.dispatchEvent(new Event('load'));
  // The listener for `photo.jpg` is still waiting here. It must find that the drawing is no longer
  // shown and leave `next.jpg` alone.
  dispatchEvent(new Event('online'));
  expect({ src: picture.getAttribute('src'), fit: picture.style.objectFit }).toEqual({ src: 'next.jpg', fit: '' });
});
