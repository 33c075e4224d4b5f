import { afterRenderEffect, Component, computed, ElementRef, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Guide } from '../../core/guide.service';
import { alike, SharedForm } from '../../core/meanwhile';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { Writing } from '../../core/writing.service';
import type { DoctorQuestionRecord } from '../../records/question';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SwipePanelsDirective } from '../../ui/panels/swipe-panels.directive';
import { UsersTextComponent } from '../../ui/texts/users-text.component';
import { actionOf, Answer, givenAnswer, renewAnswer, takeAnswer } from './answer-draft';
import { AnswerEditorComponent } from './answer-editor.component';
import { AskingPatientComponent } from './asking-patient.component';
import { placesAround } from './places';

/** A doctor reads a question and answers it, or changes his answer; the other questions of the list are a swipe away. */
@Component({
  selector: 'app-reponse-question',
  imports: [AnswerEditorComponent, AskingPatientComponent, IonContent, PageHeaderComponent, SwipePanelsDirective, UsersTextComponent],
  templateUrl: './reponse-question.component.html',
  styleUrls: ['../../ui/panels/swipe-panels.css', './reponse-question.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class ReponseQuestionComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly guide = inject(Guide);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  readonly popUp = inject(PopUp);

  /** The list that `question` belongs to; without one it stands alone. */
  readonly data = input<readonly DoctorQuestionRecord[] | null>();
  readonly question = input.required<DoctorQuestionRecord>();

  private readonly all = computed(() => this.data() ?? [this.question()]);
  private readonly index = linkedSignal(() => Math.max(0, this.all().indexOf(this.question())));
  /** The positions of the questions before, in and after the view. */
  private readonly places = computed(() => placesAround(this.index(), this.all().length));
  protected readonly shown = computed(() => this.places().flatMap((place) => this.all()[place] ?? []));
  protected readonly currentViewIndex = computed(() => this.places().indexOf(this.index()));
  protected readonly current = computed(() => this.shown()[this.currentViewIndex()] ?? this.question());

  protected readonly picture = computed(() => {
    const { patient } = this.current();
    return patient && (patient.gender === 'H' ? 'assets/telemed/men.svg' : 'assets/telemed/women.svg');
  });

  /** The answers as they are typed. */
  private readonly forms = new Map<DoctorQuestionRecord, SharedForm<Answer>>();
  private readonly isWritten = (): boolean => [...this.forms.values()].some((form) => form.changed());
  /** New answers share the choice to publish them. */
  private readonly publishNew = signal(true);
  protected readonly sending = underWay({ cover: true });
  private readonly panels = viewChild.required<unknown, ElementRef<HTMLElement>>('panels', { read: ElementRef });

  constructor() {
    inject(Writing).alsoIn(this.isWritten);
    // The question in view goes back to the place between the two others.
    afterRenderEffect(() => {
      this.index();
      const row = this.panels().nativeElement;
      const panel = row.children[this.currentViewIndex()] as HTMLElement | undefined;
      if (!panel) return;
      panel.scrollTop = 0;
      row.scrollTo?.({ left: panel.offsetLeft, behavior: 'instant' });
    });
  }

  protected onSlideChanged(panel: number): void {
    this.index.set(this.places()[panel] ?? this.index());
  }

  protected form(question: DoctorQuestionRecord): SharedForm<Answer> {
    const form = this.forms.get(question) ?? new SharedForm(givenAnswer(question), ['text']);
    this.forms.set(question, form);
    return form;
  }

  protected publish(question: DoctorQuestionRecord): boolean {
    return actionOf(question) === 'reply' ? this.publishNew() : this.form(question).fields().publish;
  }

  protected ready(question: DoctorQuestionRecord): boolean {
    const form = this.form(question);
    return form.changed() && !!form.fields().text.trim() && !this.sending();
  }

  protected setPublish(question: DoctorQuestionRecord, publish: boolean): void {
    if (actionOf(question) === 'reply') this.publishNew.set(publish);
    else this.form(question).edit({ publish });
  }

  /** Sends an answer. A colleague may have answered the question meanwhile, or corrected the answer, or taken it back from publication. */
  protected async SetReponse(question: DoctorQuestionRecord): Promise<void> {
    if (!this.ready(question)) return;
    const isNew = actionOf(question) === 'reply';
    const form = this.form(question);
    const sent = await this.sending.run(async () => {
      form.edit({ publish: this.publish(question) });
      const now = await this.latest(question);
      if (now) renewAnswer(question, now);
      const [given, answer] = [givenAnswer(question), form.toSend(givenAnswer(question))];
      // An earlier try that seemed to have failed may have arrived.
      if (actionOf(question) === 'reply' || !alike(answer, given)) await this.write(question, answer);
      return answer;
    });
    if (!sent) return;
    takeAnswer(question, sent);
    void this.popUps.success(isNew ? 'La réponse a été soumise avec succès' : 'La réponse a été modifiée avec succès');
    await this.popUp.close();
  }

  private async write(question: DoctorQuestionRecord, { text: reply, publish }: Answer): Promise<void> {
    const action = actionOf(question);
    await this.requests.write('questions/', {
      id: this.doctorAccount.id,
      action,
      qkey: question.qkey,
      reply,
      idr: action === 'editreply' ? question.replies?.[0]?.id_reply : undefined,
      idp: action === 'editpublish' ? question.id : undefined,
      is_only_patient: publish ? 0 : 1,
      is_publish: publish ? 1 : 0,
    });
  }

  /** The question as it is by now, if the server finds it by its key. Without a network the answer itself will fail, and say so. */
  private async latest({ qkey }: DoctorQuestionRecord): Promise<DoctorQuestionRecord | undefined> {
    const detail = { id: this.doctorAccount.id, action: 'detail', qid: qkey };
    const found = await this.requests.list<DoctorQuestionRecord>('questions/', detail, { quiet: true });
    return found?.find((one) => String(one.qkey) === String(qkey));
  }

  protected async dismiss(): Promise<void> {
    if (await this.guide.agrees(this.isWritten())) await this.popUp.close();
  }
}
