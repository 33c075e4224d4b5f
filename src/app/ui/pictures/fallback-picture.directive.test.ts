import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FallbackPictureDirective } from './fallback-picture.directive';

@Component({ imports: [FallbackPictureDirective], template: '<img src="photo.jpg" appFallbackPicture="drawing.svg" alt="" />' })
class Host {}

it.each([[true, 'drawing.svg'], [false, 'photo.jpg']])('a photo that fails (with a network: %s) is %s once there is one', async (online, expected) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online);
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const picture = (fixture.nativeElement as HTMLElement).querySelector('img')!;
  // Without a network the drawing fails too.
  for (const _time of [1, 2]) picture.dispatchEvent(new Event('error'));
  expect(picture.getAttribute('src')).toBe('drawing.svg');
  dispatchEvent(new Event('online'));
  expect(picture.getAttribute('src')).toBe(expected);
});
