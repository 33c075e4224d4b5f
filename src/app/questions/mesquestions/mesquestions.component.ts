import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { calendarOutline, closeCircleOutline, heart, heartDislike, heartDislikeOutline, heartOutline } from 'ionicons/icons';
import { AskedQuestions } from '../../core/asked-questions.service';
import { texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { AnswerRoads } from '../../doctors/answer-roads.service';
import { AnsweringDoctorComponent } from '../../doctors/answering-doctor.component';
import type { QuestionRecord, QuestionReply } from '../../records/question';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { UsersTextComponent } from '../../ui/texts/users-text.component';

const repliesOf = ({ reply }: QuestionRecord): QuestionReply[] => (Array.isArray(reply) ? reply : []);

/** One of the patient's own questions, with the answers for him to rate; closes with true when he has deleted it. */
@Component({
  selector: 'app-mesquestions',
  imports: [AnsweringDoctorComponent, IonButton, IonContent, IonIcon, PageHeaderComponent, UsersTextComponent],
  templateUrl: './mesquestions.component.html',
  styleUrl: './mesquestions.component.css',
})
export class MesquestionsComponent {
  private readonly asked = inject(AskedQuestions);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  protected readonly roads = inject(AnswerRoads);
  readonly popUp = inject<PopUp<boolean>>(PopUp);

  readonly quest = input.required<QuestionRecord>();
  protected readonly texts = texts('Poser');
  protected readonly controls = texts('controls');
  protected readonly questions = texts('Question');
  protected readonly replies = linkedSignal(() => repliesOf(this.quest()));
  /** The last rating that was accepted: from then on the way to an appointment stands out. */
  protected readonly used = signal<'y' | 'n' | null>(null);
  protected readonly icons = { calendarOutline, closeCircleOutline, heart, heartDislike, heartDislikeOutline, heartOutline };
  protected readonly rating = underWay({ each: true });
  private readonly deleting = underWay({ cover: true });

  protected async useful(helpful: 'y' | 'n', reply: QuestionReply): Promise<void> {
    await this.rating.run(async () => {
      await this.requests.write('PatientQuestions/', { action: 'Like', id_reply: reply.id_reply, helpful });
      // Kept in the opener's record, so that the question shows the rating when it is opened again.
      reply.is_helpful = helpful;
      this.replies.update((replies) => [...replies]);
      this.used.set(helpful);
      void this.popUps.toast(this.texts().Merci);
    });
  }

  /** Deletes the question, unless a doctor has given an answer that the patient has never seen. */
  protected async delete(): Promise<void> {
    const { Confirmation: title, Voulez: text, supprimee, repondue } = this.texts();
    const { oui: yes, non: no } = this.controls();
    if (!(await this.popUps.ask({ title, text, yes, no, destroys: true }))) return;
    await this.deleting.run(async () => {
      const quest = this.quest();
      const { id } = quest;
      const all = await this.asked.listQuietly();
      const now = all?.find((one) => one.id === id);
      const replies = now ? repliesOf(now) : [];
      const read = this.replies().map(({ reply }) => reply);
      if (replies.some(({ reply }) => !read.includes(reply))) {
        // The opener's record takes the new answers, too.
        quest.reply = replies;
        this.replies.set(replies);
        return this.popUps.toast(repondue, 4000);
      }
      // Another phone, or a try whose answer got lost, may have deleted it.
      if (now || !all) await this.requests.write('PatientQuestions/', { action: 'Delete', id_question: id });
      void this.popUps.toast(supprimee);
      await this.popUp.close(true);
    });
  }
}
