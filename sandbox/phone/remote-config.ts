/**
 * Answers a lookup of a remote-configuration parameter with JSON text. The exported function
 * compares the name with the two it knows, has the matching builder make its object and serializes
 * it; another name gives undefined. Both builders take the origin from the caller and put it in
 * front of the addresses they write, so the same code serves whatever host and port the phone
 * used. Nothing is kept between calls. The constant is one day in milliseconds, 86,400,000.
 */
const days = 24 * 60 * 60 * 1000;

/** The object of the parameter `App_remote_config`, every address at the origin that the phone asked. */
function appConfig(origin: string): Record<string, unknown> {
  // The zone is fixed so that the host's own does not shift the day: at 23:30 UTC it is already
  // the next day in Tunis.
  const frenchDay = new Intl.DateTimeFormat('fr', { dateStyle: 'long', timeZone: 'Africa/Tunis' });
  // The date in `quenna_jeux` is counted anew at each call, 30 days ahead, so a fresh answer never
  // carries a day that has passed.
  return {
    TARGET_URL: `${origin}/api`,
    TARGET_URL_beta: `${origin}/api`,
    telemed_socket_io: origin,
    telemed_socket_io_beta: origin,
    telemed_url_serveur: `${origin}/meet/`,
    telemed_url_serveur_beta: `${origin}/meet/`,
    notification_socket_io: origin,
    notification_socket_io_beta: origin,
    authorization_header: `Basic ${btoa('sandbox:sandbox')}`,
    app_android_version: '3.1.6',
    app_ios_version: '1.9.9',
    API_KEY: 'sandbox-rest-key-0000000000000000000000',
    segment_enabled: true,
    segment_sourceId: 'sandboxtracker000000000000000000',
    youtube_key: 'sandbox-video-key-000000000000000000000',
    vantuAi_enabled: true,
    vantuAI: `${origin}/outside/assistant/`,
    similar: true,
    quenna_jeux_enabled: ['tn'],
    quenna_jeux: { mode: 'spinWheel', valid_date: frenchDay.format(Date.now() + 30 * days), nb_quenna_bg: 4 },
    cdn_url: `${origin}/web/games/`,
    call: true,
    google_synch_url: `${origin}/outside/calendar/`,
  };
}

/** The wheel game's definition, the parameter `quenna`: products and blanks in turn. */
function wheel(origin: string): Record<string, unknown> {
  const products = `${origin}/web/games/products`;
  // The number gives both the picture and the result: `prize(3, 280, 35)` shows `3.png` and
  // reports the text "3".
  const prize = (number: number, size: number, top: number) => ({
    type: 'image',
    value: `${products}/${number}.png`,
    win: true,
    resultText: String(number),
    wheelImageSize: size,
    wheelImageOffsetX: 0,
    wheelImageOffsetY: top,
  });
  // One object fills four segments; serializing writes it out each time.
  const blank = {
    type: 'image',
    value: `${products}/Loser.png`,
    win: false,
    resultText: 'Vous avez perdu',
    wheelImageSize: 200,
    wheelImageOffsetX: 5,
    wheelImageOffsetY: 30,
  };
  // The centre is half of the drawing: 1024 / 2 = 512 and 768 / 2 = 384.
  return {
    svgWidth: 1024,
    svgHeight: 768,
    centerX: 512,
    centerY: 384,
    wheelSize: 980,
    wheelStrokeColor: '#94171f',
    wheelStrokeWidth: 30,
    colorArray: Array.from({ length: 22 }, (_, index) => (index % 2 ? '#fff' : '#F1C40F')),
    segmentStrokeColor: '#F1C40F',
    segmentStrokeWidth: 4,
    segmentValuesArray: [prize(1, 220, 70), blank, prize(2, 280, 35), blank, prize(3, 280, 35), blank, prize(4, 220, 70), blank],
    wheelTextColor: '#EDEDED',
    wheelTextOffsetY: 80,
    wheelTextSize: '2.3em',
    hasShadows: false,
    clickToSpin: true,
    numSpins: 10,
    spinDestinationArray: [],
    minSpinDuration: 6,
    invalidSpinText: 'INVALID SPIN. PLEASE SPIN AGAIN.',
    hasSound: true,
    gameId: '5a6e0b7c9d1f2e3a4b5c6d7e8f90a1b2c3d4e5f6',
  };
}

/** The text of a string parameter of the remote configuration; undefined when there is none of this name. */
export function remoteConfig(key: string, origin: string): string | undefined {
  if (key === 'App_remote_config') return JSON.stringify(appConfig(origin));
  if (key === 'quenna') return JSON.stringify(wheel(origin));
  return undefined;
}
