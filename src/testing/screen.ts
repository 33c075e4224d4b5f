import type { Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import { LanguageService } from '../app/core/language.service';
import french from '../assets/i18n/fr.json';
import { settled } from './test-app';

/** A button, field or list as its element, or as the phone's own control that it becomes. */
type Control = HTMLElement & { value?: unknown; label?: string; placeholder?: string; disabled?: boolean; type?: string };

/** What a control is called: its own name, which the phone's controls keep inside, its label, the words in it. */
const namesOf = (control: Control) =>
  [
    control.getAttribute('aria-label'),
    control.shadowRoot?.querySelector('[aria-label]')?.getAttribute('aria-label'),
    control.label,
    control.placeholder,
    ...[...((control as unknown as HTMLInputElement).labels ?? [])].map(({ textContent }) => textContent),
    control.textContent,
  ]
    .filter((name) => typeof name === 'string')
    .map((name) => name.trim());

/** A component on show. A test uses it as people do: by its buttons, fields and texts. */
export class Screen<T = unknown> {
  readonly element: HTMLElement;

  constructor(readonly fixture: ComponentFixture<T>) {
    this.element = fixture.nativeElement as HTMLElement;
  }

  all(selector: string): HTMLElement[] {
    return [...this.element.querySelectorAll<HTMLElement>(selector)];
  }

  texts(selector: string): string[] {
    return this.all(selector).map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim());
  }

  /** The control that says this; without one the test fails. */
  find(name: string, kinds = 'button, ion-button, input, textarea, ion-searchbar, ion-select, ion-toggle, ion-checkbox'): Control {
    const controls = this.all(kinds) as Control[];
    const found =
      controls.find((control) => namesOf(control).includes(name))
      ?? controls.find((control) => namesOf(control).some((text) => text.includes(name)));
    if (!found)
      throw new Error(`Nothing is called "${name}" among: ${controls.map((control) => namesOf(control).find(Boolean)).join(', ')}`);
    return found;
  }

  /** Lets everything run that waits for nothing from outside, and draws. */
  async rest(): Promise<void> {
    await settled();
    await this.fixture.whenStable();
  }

  /** A button that is off does nothing. */
  async tap(name: string): Promise<void> {
    const button = this.find(name, 'button, ion-button');
    if (!button.disabled) {
      if (button.type === 'submit') button.closest('form')!.requestSubmit();
      else button.click();
    }
    await this.rest();
  }

  async type(name: string, text: string): Promise<void> {
    const field = this.find(name, 'input, textarea, ion-searchbar');
    const search = field.closest('ion-searchbar');
    field.value = text;
    // A search bar tells its text once the typing rests.
    if (search) search.dispatchEvent(new CustomEvent('ionInput', { detail: { value: text } }));
    else field.dispatchEvent(new Event('input'));
    await this.rest();
  }

  /** Chooses in a list. */
  async choose(name: string, value: string): Promise<void> {
    this.find(name, 'ion-select').dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await this.rest();
  }
}

/** Shows a component in French, with these inputs. */
export async function show<T>(component: Type<T>, inputs: object = {}): Promise<Screen<T>> {
  await speakFrench();
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const screen = new Screen(fixture);
  await screen.rest();
  return screen;
}

/** The app's own texts come from their file, French ones for each language. */
export function serveTexts(): void {
  vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve(french) }));
}

export function speakFrench(): Promise<void> {
  serveTexts();
  return TestBed.inject(LanguageService).use('fr');
}

/** Whoever is asked for a file next gives this one. */
export function giveFile(name: string, type = 'application/pdf'): void {
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementationOnce(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File(['x'], name, { type })] });
    this.dispatchEvent(new Event('change'));
  });
}
