import { TestBed } from '@angular/core/testing';
import { TextFieldComponent } from './text-field.component';

function open(inputs: Record<string, unknown>) {
  const fixture = TestBed.createComponent(TextFieldComponent);
  for (const [name, value] of Object.entries({ label: 'Code', ...inputs })) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const type = (text: string, place = text.length) => {
    box.value = text;
    if (box.type !== 'email') box.setSelectionRange(place, place);
    box.dispatchEvent(new Event('input'));
    expect(fixture.componentInstance.value()).toBe(box.value);
    return box.value;
  };
  return { box, type };
}

it('shows no more characters than it takes, and forgets the blanks of a copied text', () => {
  const { type } = open({ limit: 4 });
  for (const typed of ['ABCD', 'ABCDE', ' ABCD ']) expect(type(typed)).toBe('ABCD');
});

it.each([
  ['a number', { type: 'tel' }, '\u202a٧١ ۱۲۳\u202c', '71 123'],
  ['an address', { type: 'email' }, '\u2068ali٢@vantu.tn\u2069', 'ali2@vantu.tn'],
  ['a password', { type: 'password' }, '٧١\u200f', '٧١\u200f'],
  ['a name', {}, 'علي ٢', 'علي ٢'],
])('reads %s', (_, inputs, typed, read) => expect(open(inputs).type(typed)).toBe(read));

it('lets a number be corrected in its middle', () => {
  const { box, type } = open({ inputmode: 'numeric' });
  expect(type('12٣45', 3)).toBe('12345');
  expect(box.selectionEnd).toBe(3);
});
