import type { AppRemoteConfig } from '../app/records/remote-config';

/** Everything that differs from one installation to another. The remote configuration adds what may change at run time. */
export interface Settings {
  /** Turns off the framework's development checks. */
  production: boolean;
  /** In a browser, play the phone's services against the sandbox. */
  simulatedPhone: boolean;
  /** Requests to this host, and to no other, carry the session token. */
  apiDomain: string;
  /** The platform's web site, its pictures and payment pages; without a trailing slash. */
  webHost: string;
  /** Where the payment sheet pays; the transaction's id follows as `id_transaction`. */
  transactionPage: string;
  /** What the address begins with to which a teleconsultation's payment page leads back, paid or not. Another name than the web host's. */
  paymentReturn: string;
  /** The one host whose banner pages are shown. */
  bannerHost: string;
  /** The product's logo on that site, as other people's video rooms show it. */
  logo: string;
  /** The app's page in the phone's store. */
  storePage: string;
  /** The maker's mailboxes that the privacy policy names: for its list of providers, and for questions about personal data. */
  contactMail: string;
  privacyMail: string;
  /** The domain whose links open in the app. */
  linkDomain: string;
  /** What short links begin with, as text messages and QR codes hold them. */
  shortLinks: string;
  /** Links of this host lead into a video room as a guest. */
  guestRoomHost: string;
  /** Answers a GET with the caller's public address. */
  ipEcho: string;
  /** Video titles and pictures; the resource `videos` follows. */
  videoApi: string;
  /** Plays a video, whose id follows. */
  videoPage: string;
  /** The assistant that proposes similar articles and questions; with a trailing slash. */
  assistant: string;
  drivingDistances: string;
  mapTiles: string;
  pageViews: { collector: string; measurementId: string };
  events: { collector: string };
  /** The channel service that announces messages. Its cluster says where it is, unless a server of one's own is named. */
  chat: { key: string; cluster: string; server?: { host: string; port: number; path: string; secure: boolean } };
  /** Short links: digits of their keys and what is added to an id; shared with the server's link generator. */
  linkKeys: { alphabet: string; doctorOffset: bigint; appointmentOffset: bigint };
  googleClientId: string;
  facebook: { appId: string; clientToken: string };
  /** Used in a browser without the phone's services. */
  defaultConfig: AppRemoteConfig;
}
