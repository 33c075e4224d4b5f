/*
 * Supplies the settings of the production build as fixed values, so nothing here depends on the
 * page that loads it. Addresses on the web and API hosts are mostly built from the two constants
 * below, while other hosts are written out in full. Each remote address in `defaultConfig` has the
 * same value as its `_beta` twin.
 */
import type { Settings } from './settings';

const web = 'https://vantu.example';
/**
 * `apiDomain` repeats this host by hand, without the scheme. Change both together, or requests to
 * the new address go out without the session token.
 */
const api = 'https://api.vantu.example';

/** The phone's build. Replace the addresses and keys by those of the installation. */
export const environment: Settings = {
  production: true,
  simulatedPhone: false,
  apiDomain: 'api.vantu.example',
  webHost: web,
  transactionPage: `${web}/payments/transaction`,
  paymentReturn: 'https://www.vantu.example/payments/',
  bannerHost: 'banners.vantu.example',
  logo: `${web}/img/LogoApp.png`,
  storePage: 'https://play.google.com/store/apps/details?id=tn.vantu.app',
  contactMail: 'contact@vantu.example',
  privacyMail: 'confidentialite@vantu.example',
  linkDomain: 'vantu.example',
  shortLinks: 'https://go.vantu.example/',
  guestRoomHost: 'meet.vantu.example',
  ipEcho: `${api}/ip`,
  videoApi: 'https://www.googleapis.com/youtube/v3/',
  videoPage: 'https://www.youtube.com/watch?v=',
  assistant: 'https://assistant.vantu.example/',
  drivingDistances: `${api}/distances`,
  mapTiles: `${api}/tiles/{z}/{x}/{y}.png`,
  pageViews: { collector: `${api}/pages`, measurementId: 'G-0000000000' },
  events: { collector: `${api}/events` },
  chat: { key: 'vantu', cluster: 'eu' },
  linkKeys: {
    alphabet: '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ',
    doctorOffset: 4_000_000_000_000n,
    appointmentOffset: 5_000_000_000_000n,
  },
  googleClientId: '',
  facebook: { appId: '', clientToken: '' },
  defaultConfig: {
    TARGET_URL: api,
    TARGET_URL_beta: api,
    telemed_socket_io: api,
    telemed_socket_io_beta: api,
    telemed_url_serveur: 'https://meet.vantu.example/',
    telemed_url_serveur_beta: 'https://meet.vantu.example/',
    API_KEY: '',
    youtube_key: '',
    cdn_url: `${web}/games/`,
  },
};
