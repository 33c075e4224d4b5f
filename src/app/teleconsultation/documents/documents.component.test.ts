/*
 * Taps the last of three documents and checks which pictures the viewer gets, and at which place
 * it starts.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { PopUps } from '../../core/pop-ups.service';
import { DocumentsComponent } from './documents.component';

const documents = ['a.pdf', 'b.jpg', 'c.PNG'].map((name) => ({ src: `https://x/${name}`, name }));

it.each([
  [false, ['https://x/b.jpg', 'https://x/c.PNG'], 1],
  [true, ['https://x/c.PNG'], 0],
])('single: %s, a tapped picture is shown among %o', async (single, images, index) => {
  const pictures = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: PopUps, useValue: { pictures } }] });
  const screen = await show(DocumentsComponent, { documents, single });
  // The third button is c.PNG: a.pdf is dropped, which makes it index 1 beside b.jpg, or 0 when
  // shown alone.
  screen.all('button')[2]!.click();
  expect(pictures).toHaveBeenCalledWith(images, { index });
});
