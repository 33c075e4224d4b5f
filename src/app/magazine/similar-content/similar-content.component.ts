/*
 * Loads what resembles the article or question above it and opens what is tapped. On init it asks
 * the assistant; if that yields no questions, it falls back on published ones of the given
 * speciality. Questions show first and get their doctors afterwards, so a tap may have to fetch a
 * doctor itself. Two guards keep late replies harmless: `gone` stops the loading once the screen
 * is destroyed, and `taps` stops a question from opening after another choice.
 */
import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { LanguageService, texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { Panels } from '../../core/panels';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { AnswerRoads } from '../../doctors/answer-roads.service';
import { AnsweringDoctorComponent } from '../../doctors/answering-doctor.component';
import type { PicturedArticle } from '../../records/article';
import type { QuestionRecord } from '../../records/question';
import type { RecordId } from '../../records/teleconsult';
import { UsersTextComponent } from '../../ui/texts/users-text.component';
import { ArticleTileComponent } from '../article-tile.component';
import { MagazineCategories } from '../magazine-categories.service';
import { SimilarSource, VantuaiService } from '../vantuai.service';

/** A speciality whose questions stand in when the assistant proposes none. */
export interface SpecialityName {
  id: RecordId;
  name?: string;
  name_ar?: string | null;
}

/** Articles and answered questions that are like what the screen above shows, and the way to ask one's own. */
@Component({
  selector: 'app-similar-content',
  imports: [AnsweringDoctorComponent, ArticleTileComponent, IonSpinner, UsersTextComponent],
  templateUrl: './similar-content.component.html',
  styleUrl: './similar-content.component.css',
})
export class SimilarContentComponent implements OnInit {
  private readonly ai = inject(VantuaiService);
  private readonly magazineCategories = inject(MagazineCategories);
  private readonly language = inject(LanguageService);
  private readonly panels = inject(Panels);
  private readonly requests = inject(Requests);
  private readonly roads = inject(AnswerRoads);

  readonly id = input.required<RecordId>();
  readonly from = input.required<SimilarSource>();
  /**
   * Without it, or without its id, no questions stand in and the list stays empty.
   */
  readonly speciality = input<SpecialityName | null>();

  protected readonly texts = texts('Favoris');
  protected readonly direction = this.language.direction;
  protected readonly on = computed(() => this.ai.EnableVantuAI());
  /**
   * True until the assistant has answered or failed; the doctors and the questions that stand in
   * come later.
   */
  protected readonly load = signal(true);
  protected readonly magazines = signal<readonly PicturedArticle[]>([]);
  protected readonly questions = signal<readonly QuestionRecord[]>([]);
  /** The name of the speciality whose questions stand in. */
  protected readonly withlike = signal('');
  protected readonly opening = underWay();
  /** The question that was tapped. */
  protected readonly chosen = signal<QuestionRecord | null>(null);
  /** A question that opens late must not cover what was opened meanwhile. */
  private readonly taps = new Latest();
  private gone = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.gone = true;
      this.taps.drop();
    });
  }

  /**
   * Starts here and not in the constructor, because the required inputs cannot be read before they
   * are bound.
   */
  ngOnInit(): void {
    if (!this.on()) return;
    // Neither waits for the other: `load` deals with its own failure, and names read through
    // `nameOf` follow once the categories are there.
    void this.magazineCategories.load();
    void this.show();
  }

  private async show(): Promise<void> {
    // A failure is turned into empty lists, so it takes the same way as an assistant that has
    // nothing to propose.
    const { magazines, questions } = await this.ai.getSimilars(this.id(), this.from()).catch((error: unknown) => {
      console.warn('No similar content', error);
      return { magazines: [], questions: [] };
    });
    // Checked before the next request, so that a screen already left asks for no doctors and no
    // further questions.
    if (this.gone) return;
    this.magazines.set(magazines);
    this.questions.set(questions);
    this.load.set(false);
    const speciality = this.speciality();
    // The questions are already on show; if their doctors fail to come, they stay as they are and
    // `goToDetais` tries again for the one tapped.
    if (questions.length) this.questions.set(await this.ai.getPreview(questions).catch(() => questions));
    else if (speciality?.id) await this.getRelativeQuestion(speciality);
  }

  /** What others have asked about the same speciality. */
  private async getRelativeQuestion(speciality: SpecialityName): Promise<void> {
    const asked = await this.requests
      .list<QuestionRecord>('PatientQuestions/', { action: 'listpubQuestion', speciality: speciality.id })
      .catch(() => []);
    this.withlike.set(this.language.local(speciality, 'name'));
    // Leaves out the question on show. Ids come as numbers or strings, so both sides are made
    // strings: 5 and "5" are the same question.
    this.questions.set(asked.filter(({ id }) => String(id) !== String(this.id())));
  }

  protected getCatName(article: PicturedArticle): string {
    // An unknown category reads "Santé" here instead of "No cat", in the tile and in the panel
    // alike.
    return this.magazineCategories.nameOf(article, 'Santé');
  }

  protected goToArticle(article: PicturedArticle): void {
    // A question still waiting for its doctor must not open over this article.
    this.taps.drop();
    void this.panels.article(article, this.getCatName(article));
  }

  protected goToDetais(question: QuestionRecord): void {
    void this.opening.run(async () => {
      // Taken before the wait: a later tap, or the end of the screen, makes `wanted` false for
      // this one.
      const wanted = this.taps.start();
      this.chosen.set(question);
      // A question without its doctor would seem to have no answer: the doctor may still be on his way, or have failed to come.
      const [whole = question] = question.doctor ? [question] : await this.ai.getPreview([question]);
      // `whole` is the tapped question itself when the preview comes back empty. If the preview
      // fails, this line isn't reached and nothing opens.
      if (wanted()) await this.panels.question(whole);
    });
  }

  protected poserQuestion(): void {
    // Drops a waiting question as `goToArticle` does, since the reader now goes off to ask his
    // own.
    this.taps.drop();
    void this.roads.ask();
  }
}
