/*
 * Renders two icons that read the same signal, one with a label, and compares the path data in
 * their shadow roots before and after the signal changes.
 */
import { Component, signal } from '@angular/core';
import { add, close } from 'ionicons/icons';
import { show } from '../../../testing/screen';
import { IonIcon } from './ion-icon';

/**
 * Outside the host class, so that the test can change it while both icons are on screen.
 */
const icon = signal(add);

@Component({ imports: [IonIcon], template: '<ion-icon [icon]="icon()" /><ion-icon [icon]="icon()" label="Fermer" />' })
class Host {
  protected readonly icon = icon;
}

it('shows each icon at once, also when it becomes another, and names only one that has a label', async () => {
  const screen = await show(Host);
  const drawn = () => screen.all('ion-icon').map(({ shadowRoot }) => shadowRoot?.querySelector('path')?.getAttribute('d'));
  const before = drawn();
  icon.set(close);
  await screen.rest();
  const after = drawn();
  // Without `!!one`, two icons that drew nothing would count as equal.
  expect([before, after].map(([one, other]) => !!one && one === other)).toEqual([true, true]);
  expect(after).not.toEqual(before);
  expect(screen.all('ion-icon').map(({ role, ariaLabel, ariaHidden }) => [role, ariaLabel, ariaHidden])).toEqual([
    [null, null, 'true'],
    ['img', 'Fermer', 'false'],
  ]);
});
