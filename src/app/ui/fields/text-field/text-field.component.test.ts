/*
 * Checks that the field's value is the cleaned text while the box keeps what was typed, and that a
 * value set by the app does reach the box.
 */
import { TestBed } from '@angular/core/testing';
import { TextFieldComponent } from './text-field.component';

it.each([
  ['a number', { type: 'tel' }, '\u202a٧١ ۱۲۳\u202c', '71 123'],
  ['an address', { inputmode: 'email' }, '\u2068ali٢@vantu.tn\u2069 ', 'ali2@vantu.tn'],
  ['a password', { type: 'password' }, ' ٧١\u200f', ' ٧١\u200f'],
  ['a name', {}, 'علي ٢ ', 'علي ٢ '],
])('reads %s, and leaves it as it was typed until the app writes there', async (_, inputs, typed, read) => {
  const fixture = TestBed.createComponent(TextFieldComponent);
  for (const [name, value] of Object.entries({ label: 'Code', ...inputs })) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  box.value = typed;
  // Writing other text into the box would move the cursor to its end, so a cursor still at 2 shows
  // that nothing was rewritten.
  box.setSelectionRange(2, 2);
  box.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  expect([fixture.componentInstance.value(), box.value, box.selectionEnd]).toEqual([read, typed, 2]);
  fixture.componentInstance.value.set('');
  await fixture.whenStable();
  expect(box.value).toBe('');
});
