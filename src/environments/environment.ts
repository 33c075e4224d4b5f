/*
 * Derives the browser build's settings from the address of the page that loads them, so the same
 * build works on whatever host and port serves it. The platform's site, its API and the outside
 * services become paths such as `/web`, `/api` and `/outside` under one origin. The values are
 * worked out once, when the module is first loaded, and need a `location` to exist by then.
 */
import type { Settings } from './settings';

const { origin, hostname, host, port, protocol } = location;

/** In a browser, beside the sandbox: every address lies under the page's own. */
export const environment: Settings = {
  production: false,
  simulatedPhone: true,
  apiDomain: host,
  webHost: `${origin}/web`,
  logo: `${origin}/web/img/LogoApp.png`,
  linkDomain: host,
  guestRoomHost: 'meet.localhost',
  ipEcho: `${origin}/outside/ip`,
  videoApi: `${origin}/outside/video/`,
  drivingDistances: `${origin}/outside/distances`,
  mapTiles: `${origin}/outside/tiles/{z}/{x}/{y}.png`,
  pageViews: { collector: `${origin}/outside/track/pages`, measurementId: 'G-0000000000' },
  events: { collector: `${origin}/outside/track/events` },
  chat: { key: 'vantu', host: hostname, port: Number(port) || (protocol === 'https:' ? 443 : 80), path: '/pusher', secure: protocol === 'https:' },
  linkKeys: {
    alphabet: '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ',
    doctorOffset: 4_000_000_000_000n,
    appointmentOffset: 5_000_000_000_000n,
  },
  googleClientId: 'sandbox',
  facebook: { appId: 'sandbox', clientToken: 'sandbox' },
  defaultConfig: {
    TARGET_URL: `${origin}/api`,
    TARGET_URL_beta: `${origin}/api`,
    telemed_socket_io: origin,
    telemed_socket_io_beta: origin,
    telemed_url_serveur: `${origin}/meet/`,
    telemed_url_serveur_beta: `${origin}/meet/`,
    app_android_version: '3.1.6',
    app_ios_version: '1.9.9',
    API_KEY: 'sandbox',
    segment_enabled: true,
    segment_sourceId: 'sandbox',
    youtube_key: 'sandbox',
    vantuAi_enabled: true,
    vantuAI: `${origin}/outside/assistant/`,
    quenna_jeux_enabled: [],
    quenna_jeux: { mode: 'spinWheel', valid_date: '22 août 2023', nb_quenna_bg: 4 },
    cdn_url: `${origin}/web/games/`,
    call: false,
    google_synch_url: `${origin}/outside/calendar/`,
  },
};
