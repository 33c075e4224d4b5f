/*
 * Shows one wide button that passes 'vantulinkQR' to HomeShortcuts, which does the opening. Text
 * and picture both lie inside the button, so a tap on either counts. The picture has an empty alt
 * because the words beside it already name the button, and its fixed width and height keep its
 * place while it loads lazily.
 */
import { Component, inject } from '@angular/core';
import { texts } from '../../core/language.service';
import { HomeShortcuts } from '../home-shortcuts.service';

/** Scan the code on a doctor's desk, and follow him. */
@Component({
  selector: 'app-scan-card',
  template: `
    <button type="button" class="plain" (click)="shortcuts.goTo('vantulinkQR')">
      <span class="grow">
        <span>{{ texts().Prenez }}</span>
        <strong>{{ texts().rendezvous }}</strong>
        <span>{{ texts().simplicite }}</span>
        <span class="now">{{ texts().Chercher }}</span>
      </span>
      <img src="assets/svgIcon/qrcode.svg" alt="" width="108" height="108" loading="lazy" />
    </button>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-3) var(--space-4);
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      inline-size: 100%;
      padding: var(--space-5) var(--space-4);
      border-radius: var(--radius-large);
      background: linear-gradient(120deg, var(--vantu-accent-strong), var(--vantu-accent));
      color: #fff;
      font-size: 1.0625rem;
      box-shadow: var(--shadow);
    }
    .grow {
      display: flex;
      flex-direction: column;
      align-items: flex-start;
    }
    strong {
      font-size: 1.5rem;
      line-height: 1.3;
    }
    .now {
      margin-block-start: var(--space-3);
      padding: 10px 12px;
      border-radius: var(--radius-full);
      background: #fff;
      color: var(--vantu-accent-strong);
      font-size: 0.875rem;
      font-weight: 600;
    }
    img {
      flex: none;
    }
  `,
})
export class ScanCardComponent {
  /**
   * The target is one of the Shortcut names, the same set the menu tiles use in `to`.
   */
  protected readonly shortcuts = inject(HomeShortcuts);
  /**
   * A signal, read by calling it in the template, so the card follows when the texts change. All
   * four lines of the button come from this one section.
   */
  protected readonly texts = texts('dashbord');
}
