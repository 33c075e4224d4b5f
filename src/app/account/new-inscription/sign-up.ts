import { inject, Service, signal } from '@angular/core';
import { form, pattern, required, validate } from '@angular/forms/signals';
import { FirstScreen } from '../../core/first-screen.service';
import { recordOf } from '../../core/form';
import { LanguageService } from '../../core/language.service';
import { Loading } from '../../core/loading.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { nationalNumber, tunisia } from '../../ui/fields/phone-field/phone-number';
import type { Gender } from '../gender-choice/gender-choice.component';
import { Places } from '../place-choice/places';
import { ThirdPartyApiService } from '../third-party-api.service';

/** What browsers take for a well-formed address in an e-mail field. */
const address = /^[\w.!#$%&'*+/=?^`{|}~-]+@[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?(?:\.[a-z\d](?:[a-z\d-]{0,61}[a-z\d])?)*$/i;

const noAccount = { nom: '', prenom: '', email: '', pwd: '' };
const noDetails = { naissance: '', tel: '' };

/** A patient's sign-up in two slides: the account, then the person. The screens that show it differ in their looks. */
@Service({ autoProvided: false })
export class SignUp {
  private readonly auth = inject(Session);
  private readonly loading = inject(Loading);
  private readonly firstScreen = inject(FirstScreen);
  private readonly requests = inject(Requests);
  private readonly statusBar = inject(StatusMessages);
  readonly thirdParty = inject(ThirdPartyApiService);
  readonly places = inject(Places);

  private readonly account = signal(noAccount);
  readonly form1 = form(this.account, (path) => {
    required(path.nom);
    required(path.prenom);
    required(path.email);
    pattern(path.email, address);
    // Blanks at its ends are no part of a password: the log-in leaves them out.
    validate(path.pwd, ({ value }) => (value().trim() ? undefined : { kind: 'required' }));
  });
  readonly form2 = signal(noDetails);
  readonly sexe = signal<Gender | ''>('');
  /** The terms are accepted. */
  readonly checked = signal(false);
  /** The address already has an account. */
  readonly mail_exite = signal(false);
  /** The slide's button has been tapped: from now on it shows what is wrong. */
  readonly submitted1 = signal(false);
  readonly submitted2 = signal(false);
  readonly index = signal<0 | 1>(0);
  /** The account whose creation was asked for last, unless it was refused. */
  private sent: typeof noAccount | null = null;
  /** A request of the form is under way. */
  readonly busy = underWay();
  private readonly language = inject(LanguageService);
  readonly arabic = this.language.arabic;

  /** The first slide's button. */
  async next(): Promise<void> {
    this.submitted1.set(true);
    const [wrong] = this.form1().errorSummary();
    if (wrong) wrong.fieldTree().focusBoundControl();
    else await this.busy.run(() => this.checkMail());
  }

  private async checkMail(): Promise<void> {
    const { email } = this.account();
    const reply = recordOf<{ Exist?: unknown }>(await this.requests.read('inscription/', { action: 'check', email }));
    // The answer says nothing of an address that was typed meanwhile.
    if (this.account().email !== email) return;
    const exists = String(reply?.Exist) === '1' && !this.mayBeMade();
    this.mail_exite.set(exists);
    if (!exists) this.index.set(1);
  }

  /** The second slide's button: creates the account and signs in. */
  async inscription(): Promise<void> {
    this.submitted2.set(true);
    if (this.sexe()) await this.busy.run(() => this.create());
  }

  private async create(): Promise<void> {
    const account = this.account();
    const { nom, prenom, email, pwd } = account;
    const { naissance, tel } = this.form2();
    const password = pwd.trim();
    const [ville, part] = [this.places.gouv(), this.places.delegation()].map((place) => this.language.local(place, 'name'));
    const again = this.mayBeMade();
    this.sent = account;
    const { Erreur } = await this.requests.write<{ Erreur?: unknown }>('inscription/', {
      parent: '0',
      gender: this.sexe(),
      name: nom,
      lname: prenom,
      birthdate: naissance,
      ville,
      delegation: part,
      location: `${ville} ${part}`,
      phone: nationalNumber(tel, tunisia),
      email,
      password,
    });
    if (Erreur == null) return this.login(email, password);
    try {
      if (again) return await this.login(email, password);
    } catch {
      // The earlier try had made no account: the address is somebody else's.
      this.statusBar.PopUpShow.next(false);
    }
    this.sent = null;
    this.mail_exite.set(true);
    this.index.set(0);
  }

  /** At another try with the same account its address may be taken by the first try: only the answer, or the log-in after it, had got lost. */
  private mayBeMade(): boolean {
    return this.sent === this.account();
  }

  private async login(email: string, password: string): Promise<void> {
    await this.loading.during(() => this.auth.login({ email, password }));
    this.empty();
    await this.thirdParty.rediraction();
  }

  private empty(): void {
    this.form1().reset(noAccount);
    this.form2.set(noDetails);
    void this.places.changeloc(null);
    this.sexe.set('');
    for (const flag of [this.checked, this.submitted1, this.submitted2]) flag.set(false);
    this.index.set(0);
  }

  back(): void {
    if (this.index() === 1) this.index.set(0);
    else void this.firstScreen.back();
  }
}
