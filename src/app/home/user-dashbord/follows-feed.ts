import { inject, Service, signal } from '@angular/core';
import { comesBack } from '../../core/comes-back';
import { LanguageService } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { personal } from '../../core/personal';
import { Requests } from '../../core/requests.service';
import { DeviceStore } from '../../device/store';
import type { Stored } from '../../device/stored-keys';
import { VantuLinkService } from '../../follow/vantu-link.service';
import type { FollowedArticle } from '../../records/article';
import type { FollowRecord } from '../../records/follow';
import type { AnsweredQuestion } from '../../records/question';
import { answersOf, articleOf, idList } from './follow-order';

/** The doctors whom the patient follows, and what they have published. A part that has not arrived yet is undefined. */
@Service({ autoProvided: false })
export class FollowsFeed {
  private readonly device = inject(DeviceStore);
  private readonly vantuLink = inject(VantuLinkService);
  private readonly language = inject(LanguageService);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();
  private readonly latestPublications = new Latest();

  /** The app's own list of followed doctors: the panel that shows them all changes it too. */
  readonly favoris = this.vantuLink.favorisList;
  readonly loaded = this.vantuLink.loaded;
  readonly followsQuest = signal<AnsweredQuestion[] | undefined>(undefined);
  readonly magazineDoc = signal<FollowedArticle | null | undefined>(undefined);
  /**
   * Which blocks had something to show at the last start: their place is kept free, so that nothing moves when it comes.
   * Null on a phone that doesn't know the patient yet; undefined until that has been read.
   */
  readonly expected = personal<Stored<'home-blocks'> | null | undefined>(() => undefined);
  /** The patient has put the cards away. */
  readonly hideVantulink = this.device.live('hideVantulink');

  constructor() {
    // The practice may have moved the appointment on a doctor's card meanwhile.
    comesBack().subscribe(() => void (this.favoris().length && this.vantuLink.getFollowers({ quiet: true })));
  }

  /** Loads the followed doctors; true when the list has changed. A failure leaves everything as it was. */
  async getFollowers(): Promise<boolean> {
    const current = this.latest.start();
    if (this.expected() === undefined) void this.device.get('home-blocks').then((before) => this.expected.set(before));
    const before = idList(this.favoris());
    const follows = await this.vantuLink.getFollowers().catch(() => null);
    if (!current()) return false;
    if (follows) void this.getFollowsArt();
    else if (!this.followsQuest()) this.clear();
    return !!follows && idList(follows) !== before;
  }

  /** Loads what the followed doctors have published. */
  async getFollowsArt(): Promise<void> {
    const follows = this.favoris();
    const current = this.latestPublications.start();
    if (follows.length) await Promise.all([this.doctorQuestion(follows, current), this.doctorMagazine(follows, current)]);
    else this.clear();
    if (!current()) return;
    const expected = { doctors: follows.length > 0, answers: !!this.followsQuest()?.length, article: !!this.magazineDoc() };
    await this.device.set('home-blocks', expected);
  }

  private async doctorQuestion(follows: readonly FollowRecord[], current: () => boolean): Promise<void> {
    const reply = await this.publications('PatientQuestions/', { action: 'followersQuest', doctors: idList(follows) });
    if (!current()) return;
    if (reply !== undefined) this.followsQuest.set(answersOf(reply, follows));
    else this.followsQuest.update((before) => before ?? []);
  }

  private async doctorMagazine(follows: readonly FollowRecord[], current: () => boolean): Promise<void> {
    const reply = await this.publications('magazine/', { action: 'followers', id_doctor: idList(follows) });
    if (!current()) return;
    if (reply !== undefined) this.magazineDoc.set(articleOf(reply, follows));
    else this.magazineDoc.update((before) => before ?? null);
  }

  /** The reply, or undefined when the request failed: what is shown stays. */
  private publications(endpoint: string, fields: Record<string, string>): Promise<unknown> {
    return this.requests.read(endpoint, { lang: this.language.langDetect(), ...fields }).catch(() => undefined);
  }

  private clear(): void {
    this.followsQuest.set([]);
    this.magazineDoc.set(null);
  }
}
