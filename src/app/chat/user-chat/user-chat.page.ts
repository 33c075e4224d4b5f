import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type ParamMap } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular/common';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { arrowBack } from 'ionicons/icons';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { FirstScreen } from '../../core/first-screen.service';
import { Guide } from '../../core/guide.service';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { ownWayBack } from '../../core/way-back';
import { stopCaptures } from '../../device/capture';
import { doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { visitDate } from '../../doctors/visit-time';
import type { ChatPartner } from '../../records/inbox';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { Messages } from '../messages.service';
import { ConversationComponent } from './conversation.component';

const anybody = 'assets/telemed/icon-user.svg';

/** The conversation between two people: a screen of its own, or opened over another one. */
@Component({
  selector: 'app-user-chat',
  imports: [ConversationComponent, FallbackPictureDirective, IonButton, IonButtons, IonHeader, IonIcon, IonToolbar],
  templateUrl: './user-chat.page.html',
  styleUrl: './user-chat.page.css',
})
export class UserChatPage implements ViewWillEnter, ViewWillLeave {
  private readonly auth = inject(Session);
  private readonly firstScreen = inject(FirstScreen);
  private readonly guide = inject(Guide);
  private readonly local = inject(LanguageService).local;
  private readonly inbox = inject(Messages);
  private readonly navigation = inject(NavController);
  private readonly profiles = inject(DoctorProfiles);
  private readonly thirdParty = inject(ThirdPartyApiService);
  /** Closes with whether something was sent. */
  readonly popUp = inject<PopUp<boolean>>(PopUp, { optional: true });

  /** The inputs of a conversation over another screen; an address need only carry the id. */
  readonly id = input('');
  readonly nom = input('');
  readonly img = input('');
  readonly specialite = input('');
  readonly index = input<number>();
  readonly modalStatus = input(false);
  private readonly conversation = viewChild(ConversationComponent);
  private readonly query = signal<ParamMap | null>(null);
  /** What neither the address nor the opener has told of the partner comes with the messages. */
  private readonly found = computed<Partial<ChatPartner>>(() => {
    const user = this.conversation()?.talk.user();
    return user ? { nom: this.local(user, 'name'), img: user.img ?? '' } : {};
  });

  protected readonly partner = computed<ChatPartner>(() => {
    const query = this.query();
    const text = (name: 'id' | 'nom' | 'img' | 'specialite') => (query ? query.get(name) : this[name]()) || this.found()[name] || '';
    return { id: String(text('id')), nom: text('nom'), img: text('img'), specialite: text('specialite'), index: this.index() };
  });
  /** Another partner is another conversation: nothing of the former one stays, not even what was being typed. */
  protected readonly partners = computed(() => (this.partner().id ? [this.partner()] : []));
  protected readonly picture = computed(() => doctorPicture(this.partner().img, { none: anybody }));
  protected readonly controls = texts('controls');
  protected readonly arrow = arrowBack;
  protected readonly anybody = anybody;
  /** On show; a panel begins to load while it still comes in. */
  protected readonly entered = signal(!!this.popUp);
  /** The doctor whose profile the partner's name opens: the partner, or the one for whom a secretary works. */
  protected readonly doctor = signal<string | null>(null);
  /** When the practice sees the partner next. */
  protected readonly nextVisit = signal<string | null>(null);
  protected readonly visitDate = visitDate;
  protected changeSend = false;

  constructor() {
    ownWayBack(() => void (this.conversation()?.closeDrawer() || this.back()));
    if (!this.popUp)
      inject(ActivatedRoute)
        .queryParamMap.pipe(takeUntilDestroyed())
        .subscribe((query) => {
          this.query.set(query);
          if (this.entered()) this.meet();
        });
  }

  ionViewWillEnter(): void {
    this.profiles.ChatLogin.set(false);
    if (!this.auth.isAuthenticated()) return void this.navigation.navigateRoot('/new-login');
    this.entered.set(true);
    this.meet();
  }

  ionViewWillLeave(): void {
    this.entered.set(false);
    // A voice note ends here, and waits to be sent.
    stopCaptures();
  }

  protected back(): void {
    this.thirdParty.loginFromRequired.set(null);
    this.profiles.ChatLogin.set(false);
    if (this.popUp) void this.popUp.close(this.changeSend);
    else void this.firstScreen.back();
  }

  protected async toDoc(): Promise<void> {
    const id = this.doctor();
    if (id) await this.guide.go(() => this.profiles.open(id));
  }

  /** Finds out what the header tells of the partner. */
  private meet(): void {
    this.doctor.set(null);
    this.nextVisit.set(null);
    if (!this.partner().id) return;
    void this.find(
      (id) => this.inbox.doctorBehind(id),
      (doctor) => this.doctor.set(doctor),
    );
    this.findVisit();
  }

  protected findVisit(): void {
    void this.find(
      (id) => this.inbox.nextVisit(id),
      (visit) => this.nextVisit.set(visit),
    );
  }

  /** Shows what is asked about the partner, unless he is another one by then. */
  private async find<T>(ask: (id: string) => Promise<T | null>, show: (answer: T | null) => unknown): Promise<void> {
    const { id } = this.partner();
    const answer = await ask(id).catch(() => null);
    if (id === this.partner().id) show(answer);
  }
}
