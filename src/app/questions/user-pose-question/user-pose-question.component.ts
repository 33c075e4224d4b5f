/*
 * Collects a patient's question, with category, measures, history and photos, and sends it at most
 * once even when a try seems to have failed. What is typed lives in signals; `height` and `weight`
 * are derived from the raw texts and are what gets checked and sent. `addQuestion` first refuses
 * an incomplete form and marks what is missing, then sends, and closes the pop-up only after
 * success. The questions asked earlier are read as the form opens, so that a repeated try can be
 * told from an old question in the same words.
 */
import { afterNextRender, Component, computed, ElementRef, inject, Injector, signal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { chevronDown, logInOutline } from 'ionicons/icons';
import { AskedQuestions } from '../../core/asked-questions.service';
import { ageOf } from '../../core/dates';
import { Guide } from '../../core/guide.service';
import { LanguageService, texts } from '../../core/language.service';
import { latinDigits, typedDecimal } from '../../core/letters';
import { alike } from '../../core/meanwhile';
import { PatientAccount } from '../../core/patient-account.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { idsOf, Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import { AnswerRoads } from '../../doctors/answer-roads.service';
import type { QuestionCategory } from '../../records/question';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { PhotosFieldComponent, SentPhoto } from '../../ui/fields/photos-field/photos-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { QuestionCategories } from '../question-categories.service';

/** A height written in metres, as "1m75" or "1,75 m", in centimetres. */
const centimetres = (height: string): string =>
  latinDigits(height).replace(
    /^\s*(\d)\s*[m\u0645.,٫]\s*(\d{0,2})\s*[m\u0645]?\s*$/i,
    (_, metres: string, rest: string) => metres + rest.padEnd(2, '0'),
  );

/** Height and weight may be left out, and written or dictated with their unit. */
function measure(typed: string, unit: string): string {
  // Both sides are put in lower case, because the unit is a translated text and may be typed
  // either way. "70 KG" with the unit "Kg" leaves "70 "; the unit alone leaves nothing and counts
  // as left out.
  const number = typed.trim().toLowerCase().replace(unit.toLowerCase(), '');
  // Nothing typed stays an empty text. A NaN from `typedDecimal` becomes the text "NaN", which
  // `addQuestion` looks for.
  return number && String(typedDecimal(number));
}

/** The form in which a patient asks the doctors; a visitor sees it behind a veil. */
@Component({
  selector: 'app-user-pose-question',
  imports: [FloatingButtonComponent, IonButton, IonContent, IonIcon, IonToggle, PageHeaderComponent, PhotosFieldComponent],
  templateUrl: './user-pose-question.component.html',
  styleUrls: ['../../ui/fields/phone-field/field.css', './user-pose-question.component.css'],
})
export class UserPoseQuestionComponent {
  private readonly patientAccount = inject(PatientAccount);
  private readonly asked = inject(AskedQuestions);
  private readonly auth = inject(Session);
  private readonly questionCategories = inject(QuestionCategories);
  private readonly device = inject(DeviceStore);
  private readonly guide = inject(Guide);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly sheets = inject(ActionSheetController);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  protected readonly roads = inject(AnswerRoads);
  readonly popUp = inject<PopUp<{ posed: true }>>(PopUp);

  protected readonly texts = texts('Poser');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly shared = texts('Question');
  protected readonly local = inject(LanguageService).local;
  /**
   * Must stay above `before`, which reads it while the fields are being initialised.
   */
  protected readonly visitor = computed(() => !this.auth.isAuthenticated());
  protected readonly icons = { chevronDown, logInOutline };

  protected readonly cat = signal<QuestionCategory | null>(null);
  protected readonly title = signal('');
  protected readonly question = signal('');
  protected readonly taille = signal('');
  protected readonly poid = signal('');
  /**
   * Metres are turned into centimetres before the unit is taken off: "1m75" becomes "175", "1,7"
   * becomes "170" and "2m" becomes "200". "175 cm" doesn't fit that pattern and only loses its
   * unit.
   */
  protected readonly height = computed(() => measure(centimetres(this.taille()), this.texts().Cm));
  protected readonly weight = computed(() => measure(this.poid(), this.texts().Kg));
  protected readonly traitement = signal('');
  protected readonly ant_med = signal('');
  /** The gender of the person whom the question is about, when the patient asks for somebody else. */
  protected readonly otherSex = signal<'H' | 'F' | null>(null);
  /**
   * A choice made in the form goes first, and null there falls back to the account. Only 'F' in
   * the account gives 'F'; an account not yet known gives 'H'.
   */
  protected readonly sexe = computed(() => this.otherSex() ?? (this.patientAccount.medecinData()?.gender === 'F' ? 'F' : 'H'));
  /**
   * An untouched form sends `hidename` as 1.
   */
  protected readonly nameMasked = signal(true);
  /** The boxes for treatments and history are open. */
  protected readonly tc = signal(false);
  /**
   * Closing the box keeps its text: `leave` still counts it as written, but `addQuestion` sends an
   * empty text instead.
   */
  protected readonly am = signal(false);
  protected readonly images = signal<readonly SentPhoto[]>([]);
  /** From the first refused send on, what is missing is marked. */
  protected readonly submited = signal(false);
  protected readonly choosing = underWay();
  private readonly sending = underWay({ cover: true });
  /** What the patient has asked before, read while he writes: it tells a question that has arrived from an older one in the same words. */
  private readonly before = this.visitor() ? null : this.asked.listQuietly().then((questions) => questions && idsOf(questions));

  constructor() {
    // Both are started without waiting, so the form opens at once. `chooseCategory` and
    // `addQuestion` ask for them again and do wait.
    void this.questionCategories.load();
    void this.patientAccount.known();
  }

  /** What was typed isn't lost by a press of the back key that was meant for the keyboard. */
  protected async leave(): Promise<void> {
    // The texts and the photos decide; a category, height or weight alone doesn't count as
    // something written.
    const written = this.title() || this.question() || this.traitement() || this.ant_med() || this.images().length;
    if (await this.guide.agrees(!!written)) await this.popUp.close();
  }

  protected async chooseCategory(): Promise<void> {
    const categories = await this.choosing.run(() => this.questionCategories.load());
    // No sheet opens when the load gave nothing or an empty list.
    if (!categories?.length) return;
    const sheet = await this.sheets.create({
      id: 'categories',
      header: this.texts().VeuillezCategorie,
      buttons: [
        ...categories.map((one) => ({
          text: this.local(one, 'name'),
          role: one === this.cat() ? 'selected' : undefined,
          // The handler returns nothing, so the sheet closes after the tap; Ionic keeps a sheet
          // open when its handler returns false.
          handler: () => this.cat.set(one),
        })),
        { text: this.controls().annuler, role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  protected async addQuestion(): Promise<void> {
    const category = this.cat();
    // Height and weight may be empty, but not unreadable: an empty text or "170" passes, "NaN" is
    // refused.
    if (!category || !this.title() || !this.question() || [this.height(), this.weight()].includes('NaN')) {
      this.submited.set(true);
      // The fields get their `aria-invalid` only when `submited` has been rendered, so the search
      // for the first one waits until then. The injector is passed along because an event handler
      // runs outside an injection context.
      afterNextRender(() => this.host.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus(), { injector: this.injector });
      return;
    }
    // After a failure all that was typed stays for another try.
    await this.sending.run(async () => {
      const { id_patient: id, id_login: i_login } = this.auth.medecin()?.data ?? {};
      // Read once, before the first wait, so that `same` searches for exactly the words that are
      // sent.
      const [title, question] = [this.title(), this.question()];
      // Finds the patient's questions with this title and text. Null says that no list was to be
      // had, which differs from an empty list, where the question was looked for and not found.
      const same = async () =>
        (await this.asked.listQuietly())?.filter((one) => alike([one.title, one.question], [title, question])) ?? null;
      // `same` and the ids in `before` work together: a match whose id was already there is an
      // older question, not this one arriving. In the form, `??` keeps an age of 0 for a baby and
      // puts 20 only where no age can be told; a device without a stored country sends 'tn'.
      await this.requests.once(
        'PatientQuestions/',
        {
          id,
          i_login,
          age: ageOf((await this.patientAccount.known())?.birthdate) ?? 20,
          pays_qes: (await this.device.get('pays')) ?? 'tn',
          action: 'Add',
          i_category: category.id_category,
          title,
          question,
          taille: this.height(),
          poids: this.weight(),
          gender: this.sexe(),
          // A box that was closed again says nothing.
          traitements: this.tc() ? this.traitement() : '',
          antecedents: this.am() ? this.ant_med() : '',
          attach: JSON.stringify(this.images()),
          hidename: this.nameMasked() ? 1 : 0,
          is_covid: 0,
        },
        same,
        { before: (await this.before) ?? undefined },
      );
      // Reached only if the request hasn't thrown; otherwise the form stays open. The opener
      // learns from `posed` that a question was sent.
      await this.popUp.close({ posed: true });
      void this.popUps.toast(this.texts().brefsDelais, 3000);
    });
  }
}
