import { computed, inject, Service } from '@angular/core';
import { DeviceStore } from '../device/store';
import type { ChatBanner, FollowEvent, FollowRecord } from '../records/bus';
import type { ServiceCountry } from '../records/country';
import type { InboxMessageRecord } from '../records/inbox';
import type { PhoneCallRequest } from '../records/socket';
import { CurrentValue } from './current-value';

/** The bus through which screens and services that don't know each other leave commands and small pieces of state. */
@Service()
export class StoreService {
  /** Open the chat with the doctor whose page loads next. */
  readonly ChatLogin = new CurrentValue(false);
  readonly cancelCall = new CurrentValue<PhoneCallRequest | null>(null);
  readonly acceptCall = new CurrentValue<PhoneCallRequest | null>(null);
  /** The doctor who was asked about last is on the phone line. */
  readonly isOnline = new CurrentValue(false);
  readonly favoris = new CurrentValue<FollowEvent | null>(null);
  readonly favorisList = new CurrentValue<FollowRecord[]>([]);
  readonly newMsg = new CurrentValue<ChatBanner | null>(null);
  readonly chat = new CurrentValue<InboxMessageRecord | null>(null);
  /** A push message or a link is already choosing the screen; never taken back. */
  readonly Routing = new CurrentValue(false);
  /** The key of the teleconsultation whose link is being followed. */
  telekey: string | null = null;
  /** An unfinished booking waits (true) or is done (false). */
  readonly NotifDetect = new CurrentValue<boolean | null>(null);
  readonly pubDetect = new CurrentValue<unknown>(null);
  private readonly storedCountry = inject(DeviceStore).live('pays');
  /** The stored country code; nothing before it has been read. */
  readonly Country = computed(() => this.storedCountry() ?? null);
  fcm_token: string | null = null;
  AppVersion: string | null = null;

  readonly pays: readonly ServiceCountry[] = [
    { id: 'tn', name: 'Tunisie', name_ar: 'تونس', flag: 'assets/flag/tn.svg' },
    { id: 'dz', name: 'Algérie', name_ar: 'الجزائر', flag: 'assets/flag/dz.svg' },
    { id: 'ma', name: 'Maroc', name_ar: 'المغرب', flag: 'assets/flag/ma.svg' },
    { id: 'ly', name: 'Libye', name_ar: 'ليبيا', flag: 'assets/flag/ly.svg' },
    { id: 'eg', name: 'Égypte', name_ar: 'مصر', flag: 'assets/flag/egy.svg' },
    { id: 'tr', name: 'Turquie', name_ar: 'تركيا', flag: 'assets/flag/tr.svg' },
    { id: 'sa', name: 'Arabie saoudite', name_ar: 'العربية السعودية', flag: 'assets/flag/sa.svg' },
    { id: 'sn', name: 'Sénégal', name_ar: 'السنغال', flag: 'assets/flag/sn.svg' },
    { id: 'ci', name: "Côte d'Ivoire", name_ar: 'كوت ديفوار', flag: 'assets/flag/ci.svg' },
    { id: 'ke', name: 'Kenya', name_ar: 'كينيا', flag: 'assets/flag/ke.svg' },
    { id: 'ml', name: 'Mali', name_ar: 'مالي', flag: 'assets/flag/ml.svg' },
    { id: 'cd', name: 'RD Congo', name_ar: 'كونغو الديمقراطية', flag: 'assets/flag/cd.svg' },
    { id: 'ae', name: 'Emirats arabes unis', name_ar: 'الإمارات العربية المتحدة', flag: 'assets/flag/ae.svg' },
    { id: 'om', name: 'Oman', name_ar: 'سلطنة عمان', flag: 'assets/flag/om.svg' },
  ];

  /** Whoever signs in next finds nothing that was left here for somebody else. */
  forget(): void {
    this.favorisList.next([]);
    for (const wish of [this.ChatLogin, this.isOnline]) wish.next(false);
    const { cancelCall, acceptCall, favoris, newMsg, chat } = this;
    for (const channel of [cancelCall, acceptCall, favoris, newMsg, chat]) channel.next(null);
  }
}
