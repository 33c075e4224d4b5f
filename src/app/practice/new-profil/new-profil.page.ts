/*
 * Runs the profile form around one ProfileEditor and one ProfilePhotos, which it provides for its
 * tabs. At the start it picks the tab asked for and, for a signed-in doctor, loads the record and
 * then lets the tabs be drawn in turn. Choosing a tab only writes wished; the tab on show is
 * derived from it and from the tabs this doctor has. A save first looks for what is missing and
 * leads there, or else is left to the editor. The way back asks about unsaved changes before it
 * leaves.
 */
import { Component, computed, ElementRef, inject, input, numberAttribute, OnInit, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular/common';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import {
  albumsOutline,
  businessOutline,
  cameraOutline,
  checkmarkCircle,
  chevronBack,
  personCircleOutline,
  pulseOutline,
  saveOutline,
  timeOutline,
  videocamOutline,
} from 'ionicons/icons';
import { FirstScreen } from '../../core/first-screen.service';
import { Guide } from '../../core/guide.service';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { SideMenus } from '../../core/side-menus.service';
import { ownWayBack } from '../../core/way-back';
import { Writing } from '../../core/writing.service';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { focusLater } from '../../ui/focus-later';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SwipePanelsDirective } from '../../ui/panels/swipe-panels.directive';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { mistyped } from '../../wallet/bank-account';
import { AccountTabComponent } from './account-tab.component';
import { ActsTabComponent } from './acts-tab.component';
import { DiplomasTabComponent } from './diplomas-tab.component';
import { HoursTabComponent } from './hours-tab.component';
import { PracticeTabComponent } from './practice-tab.component';
import { ProfileEditor } from './profile-editor.service';
import { ProfilePhotos } from './profile-photos.service';
import { TelemedTabComponent } from './telemed-tab.component';

/**
 * The order matters: configRoute is a position in this list, so 4 opens Horaires, and the last
 * entry is the one cut off for doctors without teleconsultations.
 */
const tabs = [
  { id: 'Compte', name: 'Compte', sign: personCircleOutline },
  { id: 'Cabinet', name: 'Cabinet', sign: businessOutline },
  { id: 'Spécialités', name: 'Spécialités', sign: pulseOutline },
  { id: 'Actes', name: 'Actes', sign: albumsOutline },
  { id: 'Horaires', name: 'Horaires', sign: timeOutline },
  { id: 'Téléconsultation', name: 'Téléconsultation', sign: videocamOutline },
] as const;
/**
 * Derived from the list, so a misspelt tab in changeTab or lead doesn't compile.
 */
type TabId = (typeof tabs)[number]['id'];

/** A doctor edits what patients see of him, and the hours, fees and bank account of his teleconsultations: as a page, or over the screen that sent him here. */
@Component({
  selector: 'app-new-profil',
  imports: [
    AccountTabComponent,
    ActsTabComponent,
    DiplomasTabComponent,
    FallbackPictureDirective,
    FloatingButtonComponent,
    HoursTabComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonProgressBar,
    IonToolbar,
    LoadFailedComponent,
    PracticeTabComponent,
    SwipePanelsDirective,
    TabsComponent,
    TelemedTabComponent,
  ],
  providers: [ProfileEditor, ProfilePhotos],
  templateUrl: './new-profil.page.html',
  styleUrls: ['../../ui/panels/swipe-panels.css', './new-profil.page.css'],
  host: { dir: 'ltr', lang: 'fr', class: 'ion-page' },
})
export class NewProfilPage implements OnInit, ViewWillEnter {
  /**
   * Null when the profile is shown as a page. goBack relies on this to choose between closing the
   * pop-up and going back a screen.
   */
  readonly popUp = inject<PopUp<{ change: boolean }>>(PopUp, { optional: true });
  private readonly auth = inject(Session);
  private readonly firstScreen = inject(FirstScreen);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly sideMenus = inject(SideMenus);
  protected readonly profileEditor = inject(ProfileEditor);
  protected readonly pictures = inject(ProfilePhotos);
  private readonly guide = inject(Guide);

  /** The tab to begin with, counted from 0. */
  readonly configRoute = input(0, { transform: (value: unknown) => numberAttribute(value, 0) });

  protected readonly icons = { cameraOutline, checkmarkCircle, chevronBack, saveOutline };
  /**
   * Until the record is there, has_telemed is unknown and the list has five tabs; the sixth joins
   * it when the value is exactly 1.
   */
  protected readonly tabs = computed(() => (this.profileEditor.record()?.has_telemed === 1 ? tabs : tabs.slice(0, -1)));
  /**
   * Keeps the position as it was asked for, even if no such tab exists yet. With 5, the first tab
   * shows until the record brings the sixth one, and then index moves to 5 by itself. A position
   * out of range, such as -1 or 9, falls back to 0.
   */
  private readonly wished = signal(0);
  /** Not every doctor has the last tab. */
  protected readonly index = computed(() => (this.tabs()[this.wished()] ? this.wished() : 0));
  protected readonly chosen = computed(() => this.tabs()[this.index()]?.id);
  /** How many tabs are drawn beside the one on show. */
  protected readonly drawn = signal(0);

  constructor() {
    ownWayBack(() => this.goBack());
    // Writing gets the function and not its present result, so it can ask for the state of the
    // form at any later time.
    inject(Writing).alsoIn(this.profileEditor.unsaved);
  }

  ngOnInit(): void {
    // Inputs aren't set yet in the constructor, which is why the first tab is chosen here.
    this.showTab(this.configRoute());
    if (this.auth.isAuthenticatedMedecin()) void this.load();
    else void this.firstScreen.home();
  }

  ionViewWillEnter(): void {
    void this.sideMenus.close();
  }

  /** The tab on show comes at once, and the others after it, one by one. */
  protected async load(): Promise<void> {
    // The tabs read the record as they are created, so it must be fetched before drawn goes up.
    await this.profileEditor.getInfo();
    // Nothing is drawn unless opened() holds after the fetch, and the loop ends early if it ceases
    // to. The count runs to 6 even for a doctor with five tabs, and goes on from where it was if
    // load is called again.
    while (this.profileEditor.opened() && this.drawn() < tabs.length) {
      // A timer without delay gives the browser a turn between two tabs, so it can paint and
      // answer taps; without it, all tabs would be built in one long block.
      await new Promise((next) => setTimeout(next));
      this.drawn.update((count) => count + 1);
    }
  }

  protected changeTab(id: TabId): void {
    // A tab that this doctor doesn't have gives -1, which index turns into the first tab.
    this.showTab(this.tabs().findIndex((tab) => tab.id === id));
  }

  protected showTab(index: number): void {
    this.wished.set(index);
  }

  /** What a save can't do without comes first, on its tab. */
  protected async submit(): Promise<void> {
    const { profileEditor: editor } = this;
    // The checks run in a fixed order and the first one that fails ends the save, so the doctor is
    // led to one gap at a time: the names, then the place, then the fees.
    if (editor.nameless()) return this.lead('Compte');
    // A governorate without its delegation would put the practice in a wrong place.
    if (editor.placeless()) return this.changeTab('Cabinet');
    // Fees and bank account matter only when video() holds; other doctors are saved without these
    // checks.
    if (editor.video()) {
      if (!editor.priced()) return this.lead('Téléconsultation');
      // Unlike the checks above, this one doesn't return: it brings the tab into view, and the
      // save goes on to the editor.
      if (mistyped(editor.form().bank)) this.changeTab('Téléconsultation');
    }
    await editor.submit();
  }

  /** To what is missing on a tab: its field, or the button that leads there. */
  private lead(tab: TabId): void {
    // The tab must change first, because the search below looks only into the panel that isn't
    // inert.
    this.changeTab(tab);
    const missing = '.panel:not([inert]) :is([aria-invalid=true], .needed)';
    // The search is passed as a function, so it runs after the new panel has become active and not
    // at the time of this call. It takes the first match in the order of the page.
    focusLater(() => this.host.querySelector<HTMLElement>(missing) ?? undefined);
  }

  protected async goBack(): Promise<void> {
    // The answer to a save under way decides whether anything would be lost.
    if (this.profileEditor.saving()) return;
    // Without the doctor's consent he stays on the profile and nothing is discarded.
    if (!(await this.guide.agrees(this.profileEditor.unsaved()))) return;
    // The opener of the pop-up learns through change whether something was saved, and saved is
    // read only now, after the question has been answered.
    if (this.popUp) await this.popUp.close({ change: this.profileEditor.saved });
    else await this.firstScreen.back();
  }
}
