/*
 * Offers one text area per script for the diplomas. Each input goes to the shared ProfileEditor as
 * an edit of one field, and the areas show what its form holds, so no text is kept here.
 */
import { Component, inject } from '@angular/core';
import { ProfileEditor } from './profile-editor.service';

/** What the doctor has learnt, in both scripts. */
@Component({
  selector: 'app-diplomas-tab',
  template: `
    <label class="card">
      <h2>Diplômes</h2>
      <textarea #fr class="text-box" rows="10" [value]="form().diplome" (input)="profileEditor.edit({ diplome: fr.value })"></textarea>
    </label>
    <label class="card">
      <h2>Diplômes et formations en arabe</h2>
      <textarea
        #ar
        class="text-box"
        rows="10"
        dir="rtl"
        lang="ar"
        [value]="form().diplome_ar"
        (input)="profileEditor.edit({ diplome_ar: ar.value })"
      ></textarea>
    </label>
  `,
  styleUrl: './fields.css',
  styles: `
    textarea {
      min-block-size: 10lh;
      max-block-size: calc(15lh + 2 * var(--space-3));
      field-sizing: content;
    }
  `,
})
export class DiplomasTabComponent {
  protected readonly profileEditor = inject(ProfileEditor);
  /**
   * The signal itself is kept, so both areas follow when the editor's form gets new values.
   */
  protected readonly form = this.profileEditor.form;
}
