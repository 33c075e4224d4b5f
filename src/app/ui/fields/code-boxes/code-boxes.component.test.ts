/*
 * Tests how the boxes of a code take digits and move the cursor. Each case draws the component,
 * sends DOM events to its real inputs, then looks at the digits or at the focused box.
 */
import { TestBed } from '@angular/core/testing';
import { CodeBoxesComponent } from './code-boxes.component';

it('takes a suggested code as it stands, also over the digits of a wrong one', async () => {
  const fixture = TestBed.createComponent(CodeBoxesComponent);
  fixture.componentInstance.digits.set(['1', '1', '1', '1', '1']);
  await fixture.whenStable();
  const first = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  first.value = '13579';
  // A plain Event carries no data, so the whole box value is read: '13579' from box 0 fills all
  // five places.
  first.dispatchEvent(new Event('input'));
  expect(fixture.componentInstance.digits()).toEqual(['1', '3', '5', '7', '9']);
});

it('leaves the cursor to a panel above that takes it back', async () => {
  const fixture = TestBed.createComponent(CodeBoxesComponent);
  const above = document.createElement('input');
  // Elements outside the document can't take the focus, hence the append.
  document.body.append(fixture.nativeElement as HTMLElement, above);
  await fixture.whenStable();
  const first = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const select = vi.spyOn(first, 'select');
  const takeBack = () => above.focus();
  // Capturing on the document runs before the box's own focus listener, so the box has already
  // lost the cursor when mark compares it with the active element.
  document.addEventListener('focus', takeBack, { capture: true, once: true });
  first.focus();
  expect(select).not.toHaveBeenCalled();
  above.remove();
  first.focus();
  expect(select).toHaveBeenCalledOnce();
});

it('lets a digit be deleted, and goes one box back from an empty one', async () => {
  const fixture = TestBed.createComponent(CodeBoxesComponent);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  fixture.componentInstance.digits.set(['1', '2', '', '', '']);
  await fixture.whenStable();
  const boxes = page.querySelectorAll('input');
  const backspace = () => new KeyboardEvent('keydown', { key: 'Backspace', cancelable: true });
  boxes[2]!.focus();
  // True means the key's default action stays allowed, so the browser can still delete.
  expect([boxes[2]!.dispatchEvent(backspace()), document.activeElement]).toEqual([true, boxes[1]]);
  // This box holds '2', so the cursor stays where it is.
  expect([boxes[1]!.dispatchEvent(backspace()), document.activeElement]).toEqual([true, boxes[1]]);
});
