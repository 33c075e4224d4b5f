import { Component, inject, input, OnInit, signal } from '@angular/core';
import { Panels } from '../../core/panels.service';
import type { DoctorQuestionRecord } from '../../records/question';
import { ChipContent } from '../user-chat/chip-content.service';

/** The medical question that a message continues. */
@Component({
  selector: 'app-question-inbox',
  template: `
    <p class="small soft" dir="auto">{{ text() }}</p>
    <button type="button" class="plain" (click)="detais()">Plus de détais</button>
  `,
  styles: `
    :host { display: block; padding: var(--space-4) }
    p { white-space: pre-line }
    button { color: var(--vantu-accent); text-decoration: underline }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuestionInboxComponent implements OnInit {
  private readonly content = inject(ChipContent);
  private readonly panels = inject(Panels);
  readonly value = input.required<string>();
  protected readonly text = signal('Please wait...');
  private question: DoctorQuestionRecord | null = null;

  ngOnInit(): void {
    void this.questions();
  }

  private async questions(): Promise<void> {
    this.question = await this.content.forDoctor(this.value()).catch(() => null);
    if (this.question) this.text.set(this.question.question ?? '');
  }

  protected detais(): void {
    if (this.question) void this.panels.answerQuestion(this.question);
  }
}
