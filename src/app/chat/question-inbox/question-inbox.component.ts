import { Component, inject, input, OnInit, signal } from '@angular/core';
import { Panels } from '../../core/panels';
import type { DoctorQuestionRecord } from '../../records/question';
import { ChipContent } from '../user-chat/chip-content.service';

/** The medical question that a message continues. */
@Component({
  selector: 'app-question-inbox',
  template: `
    <p class="small soft" dir="auto">{{ text() }}</p>
    @if (question(); as question) {
      <button type="button" class="plain" (click)="panels.answer(question)">Plus de détais</button>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-4);
    }
    p {
      white-space: pre-line;
    }
    button {
      color: var(--vantu-accent);
      text-decoration: underline;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuestionInboxComponent implements OnInit {
  private readonly chipContent = inject(ChipContent);
  protected readonly panels = inject(Panels);
  readonly value = input.required<string>();
  protected readonly text = signal('Please wait...');
  /** The question, if it is a doctor who reads it: only he can answer. */
  protected readonly question = signal<DoctorQuestionRecord | null>(null);

  ngOnInit(): void {
    void this.questions();
  }

  private async questions(): Promise<void> {
    const question = await this.chipContent.question({ qid: this.value() }).catch(() => null);
    if (!question) return;
    this.text.set(question.question ?? '');
    if ('qkey' in question) this.question.set(question);
  }
}
