/*
 * Types into both kinds of field as a composing keyboard does, and checks that the box is
 * corrected when the composition ends, not before.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PhoneFieldComponent } from './fields/phone-field/phone-field.component';
import { tunisia } from './fields/phone-field/phone-number';
import { TextFieldComponent } from './fields/text-field/text-field.component';
import { dictateNumbersWhole } from './keyboard';

beforeAll(dictateNumbersWhole);

it.each<[string, Type<PhoneFieldComponent | TextFieldComponent>, object, string, string]>([
  ['a phone number', PhoneFieldComponent, { country: tunisia }, '+216 20 123 456', '20123456'],
  ['an amount', TextFieldComponent, { label: 'Honoraires', inputmode: 'decimal' }, '٤٥', '45'],
  ['an address', TextFieldComponent, { label: 'E-mail', type: 'email' }, 'ali٢@vantu.tn', 'ali2@vantu.tn'],
])('lets the keyboard finish %s before it is corrected', async (_, component, inputs, text, read) => {
  const fixture = TestBed.createComponent<PhoneFieldComponent | TextFieldComponent>(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const page = fixture.nativeElement as HTMLElement;
  // A bubbling event reaches listeners on the document only from an element that is attached to
  // it.
  document.body.append(page);
  await fixture.whenStable();
  const box = page.querySelector('input')!;
  // The text grows by one character a step, and each step must leave the box exactly as it was
  // set: "+216 20 123 456" passes through 15 such states.
  for (let length = 1; length <= text.length; length++) {
    box.value = text.slice(0, length);
    box.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing: true }));
    await fixture.whenStable();
    expect(box.value).toBe(text.slice(0, length));
  }
  // Now the box and the value must both hold the corrected text, here "20123456".
  box.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }));
  await fixture.whenStable();
  expect([box.value, fixture.componentInstance.value()]).toEqual([read, read]);
});
