import { Component, computed, ElementRef, input, model, output, signal, viewChild } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { alertCircle, checkmarkCircle, eye, eyeOff } from 'ionicons/icons';
import { texts } from '../../../core/language.service';
import { latinDigits } from '../../../core/letters';
import { IonIcon } from '../../pictures/ion-icon';

let fields = 0;

/** A large field whose label stays readable while one types; a password can be looked at. */
@Component({
  selector: 'app-text-field',
  imports: [IonIcon],
  templateUrl: './text-field.component.html',
  styleUrl: './text-field.component.css',
})
export class TextFieldComponent implements FormValueControl<string> {
  readonly value = model('');
  readonly label = input.required<string>();
  /** Stands in the empty field. */
  readonly example = input('');
  readonly type = input<'text' | 'tel' | 'password'>('text');
  readonly autocomplete = input('off');
  readonly inputmode = input<string>();
  readonly enterkeyhint = input('next');
  /** A red border, also without a text below. */
  readonly wrong = input(false);
  /** It was checked, and is right. */
  readonly good = input(false);
  /** What is wrong, below the field. */
  readonly error = input<string | false | null>();
  /** A sign inside the field as long as something stands below it. */
  readonly alertSign = input(false);
  /** Brings the field, with what follows it, above the keyboard. */
  readonly centred = input(false);
  readonly touch = output<void>();

  protected readonly texts = texts('controls');
  protected readonly visible = signal(false);
  /** Addresses, numbers and passwords read from left to right in Arabic too: their signs would change places. */
  protected readonly latin = computed(() => this.type() !== 'text' || !!this.inputmode());
  protected readonly id = `field-${++fields}`;
  protected readonly icons = { alertCircle, checkmarkCircle, eye, eyeOff };
  private readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');

  focus(): void {
    this.box().nativeElement.focus();
  }

  /** Arabic keyboards have their own digits, and copied addresses and codes bring blanks along. */
  protected read(text: string): string {
    return this.latin() && this.type() !== 'password' ? latinDigits(text).trim() : text;
  }

  protected scrollTo(): void {
    // Once the keyboard has opened.
    if (this.centred()) setTimeout(() => this.box().nativeElement.scrollIntoView({ block: 'center', behavior: 'smooth' }), 500);
  }

  protected setVisible(): void {
    this.visible.update((visible) => !visible);
  }
}
