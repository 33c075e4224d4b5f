import { Component, inject } from '@angular/core';
import { Language, LanguageService } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';

/** A small panel with the two languages; a tap applies one everywhere. */
@Component({
  selector: 'app-language',
  template: `
    <img class="logo" src="assets/img/Logo-Vantu-(Blanc).svg" alt="Vantu" width="28" height="28" />
    <h2>Choisissez une langue</h2>
    <div class="row">
      <button type="button" class="plain" lang="fr" (click)="close('fr')"
        ><img src="assets/telemed/france.svg" alt="" width="55" height="55" />Français</button
      >
      <button type="button" class="plain" lang="ar" (click)="close('ar')"
        ><img src="assets/telemed/arabe.svg" alt="" width="55" height="55" />العربية</button
      >
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-4);
      background: var(--vantu-accent);
      color: #fff;
      text-align: center;
    }
    .logo {
      display: block;
    }
    .row {
      justify-content: space-evenly;
      margin-block-start: var(--space-4);
    }
    button {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-2);
      min-inline-size: 96px;
    }
    [lang='ar'] {
      font-size: 1.25rem;
      line-height: 1.2;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class LanguageComponent {
  private readonly language = inject(LanguageService);
  readonly popUp = inject<PopUp<{ data: Language }>>(PopUp);

  protected async close(data: Language): Promise<void> {
    await this.language.choose(data);
    await this.popUp.close({ data });
  }
}
