/*
 * Opens panels as pop-ups, either from a record at hand or from an id that is first looked up on
 * the server. The `open…detail` methods fetch the record and hand it to the method that shows it.
 * The question form and the appointment have components of their own; the others go through
 * `soon`, which shows one common panel with a title and perhaps a text.
 */
import { inject, Service } from '@angular/core';
import type { PicturedArticle } from '../records/article';
import type { PatientRdvRecord } from '../records/patient-rdv';
import type { PharmaceuticalRecord } from '../records/pharmaceutical';
import type { QuestionRecord } from '../records/question';
import { picturedArticles } from './articles';
import { EndpointService } from './endpoint.service';
import { listOf, recordOf } from './form';
import { OpenPopUp, PopUps } from './pop-ups.service';

/**
 * `chat` needs only `nom`, which becomes the panel's text.
 */
export interface ChatPartner {
  id: string;
  nom: string;
  specialite: string;
  img: string;
}

/** The panels that a push or a link opens over the screen in view. */
@Service()
export class Panels {
  private readonly auth = inject(EndpointService);
  private readonly popUps = inject(PopUps);

  askQuestion(): Promise<OpenPopUp<unknown>> {
    return this.popUps.modal(() => import('../questions/user-pose-question/user-pose-question.component').then((m) => m.UserPoseQuestionComponent));
  }

  /** A published question. */
  async openQuestiondetail(id_publish: string | null): Promise<void> {
    // Without an id no request goes out and nothing opens.
    if (!id_publish) return;
    // The first entry of the reply is the question. An empty list opens nothing, and a failed
    // request rejects to the caller.
    const [question] = listOf<QuestionRecord>(await this.auth.send('publishing/', { id_publish }));
    if (question) await this.question(question);
  }

  async openMedicdetail(id: string | null): Promise<void> {
    if (!id) return;
    // This endpoint wraps its list in a record, under `medica`. A reply without it ends like an
    // empty list, with no panel.
    const reply = recordOf<{ medica?: unknown }>(await this.auth.send('pharmaceuticals/', { id, view: 'med' }));
    const [medicine] = listOf<PharmaceuticalRecord>(reply?.medica);
    if (medicine) await this.medicine(medicine);
  }

  async openMagaeindetail(id: string | null, category: string | null): Promise<void> {
    if (!id) return;
    // `picturedArticles` turns the reply into the records that `article` takes, and again just the
    // first one is shown.
    const [article] = picturedArticles(await this.auth.send('magazine/', { id }));
    if (article) await this.article(article, category);
  }

  /**
   * For callers that already have the record: nothing is fetched here.
   */
  question(record: QuestionRecord): Promise<OpenPopUp<unknown>> {
    return this.soon('Question', record.title);
  }

  private medicine(record: PharmaceuticalRecord): Promise<OpenPopUp<unknown>> {
    return this.soon('Médicament', record.name);
  }

  article(record: PicturedArticle, _category: string | null): Promise<OpenPopUp<unknown>> {
    return this.soon('Magazine', record.title);
  }

  /** The conversation with somebody, named by his log-in. */
  chat({ nom }: ChatPartner): Promise<OpenPopUp<unknown>> {
    return this.soon('Messages', nom);
  }

  /** The appointment of a text message. */
  appointment(rdv: PatientRdvRecord): Promise<OpenPopUp<unknown>> {
    // The appointment goes in as the component's input, so the panel opens with the record as the
    // caller has it.
    return this.popUps.modal(() => import('../patient/rdv-preview/rdv-preview.component').then((m) => m.RdvPreviewComponent), { rdv });
  }

  game(_kind: 'slot' | 'wheel'): Promise<OpenPopUp<unknown>> {
    return this.soon('Jeu');
  }

  /** The doctor's calls. */
  calls(): Promise<OpenPopUp<unknown>> {
    return this.soon('Appels');
  }

  /** A message of the platform's technical support. */
  support({ title, text }: { title?: unknown; text?: unknown }): Promise<OpenPopUp<unknown>> {
    // Both values come unchecked. A missing title becomes an empty one here, as String alone would
    // show 'undefined'; the text gets the same treatment in `soon`.
    return this.soon(String(title ?? ''), text);
  }

  /**
   * The default covers a text that is left out, and the `??` below also one that is null. Numbers
   * and other values are shown as String writes them.
   */
  private soon(title: string, text: unknown = ''): Promise<OpenPopUp<unknown>> {
    return this.popUps.modal(
      () => import('../ui/coming-soon-panel/coming-soon-panel.component').then((m) => m.ComingSoonPanelComponent),
      { title, text: String(text ?? '') },
    );
  }
}
