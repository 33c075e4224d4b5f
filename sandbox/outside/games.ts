/*
 * Answers requests for the pictures and sounds of the games without reading a file: pictures are
 * composed as SVG text and sounds come from a tone generator. The route cuts its prefix off the
 * address, tries the two sounds, then asks for a picture, and answers 404 when there is none.
 * Folder names choose the kind of picture and the number in the file name chooses the variant, so
 * one address gives the same picture each time. The content type tells what the bytes are,
 * whatever the ending in the address says.
 */
import type { Hono } from 'hono';
import { tone } from '../world/wav.ts';

/** Sky and its edges. */
const skies = [
  ['#d8344a', '#4a0714'],
  ['#8e44ad', '#2a0b45'],
  ['#1c8fc4', '#06283f'],
  ['#e0662b', '#561407'],
  ['#12907a', '#03332c'],
] as const;
/** Prizes and signs, drawn in a box of 200 by 200: no machine needs a font with pictures. */
const drawings = {
  cherries:
    '<path d="M70 130Q90 70 130 50Q140 90 132 134" fill="none" stroke="#2e8b57" stroke-width="7"/><g fill="#d7263d"><circle cx="68" cy="138" r="26"/><circle cx="132" cy="142" r="26"/></g>',
  lemon: '<path d="M40 100q14-46 60-46t60 46q-14 46-60 46t-60-46z" fill="#ffd23f" stroke="#e0a800" stroke-width="5"/>',
  grapes:
    '<g fill="#7b2cbf"><circle cx="72" cy="78" r="18"/><circle cx="104" cy="74" r="18"/><circle cx="136" cy="78" r="18"/><circle cx="88" cy="106" r="18"/><circle cx="120" cy="106" r="18"/><circle cx="104" cy="136" r="18"/></g>',
  bell: '<path d="M50 134q16-12 16-48a34 34 0 0 1 68 0q0 36 16 48z" fill="#f5b700"/><circle cx="100" cy="146" r="11" fill="#a66f00"/>',
  diamond:
    '<path d="M64 58h72l28 34-64 64-64-64z" fill="#4cc9f0"/><path d="M36 92h128M82 92l18 64 18-64" fill="none" stroke="#fff" stroke-width="4"/>',
  heart: '<path d="M100 154Q36 108 46 76t54-6q46-26 54 6t-54 78z" fill="#ef476f"/>',
  star: '<path d="M100 44l17 38 41 4-31 28 9 41-36-21-36 21 9-41-31-28 41-4z" fill="#ffb703"/>',
  seven: '<path d="M62 58h78L98 150" fill="none" stroke="#d7263d" stroke-width="22" stroke-linejoin="round"/>',
  gift: '<path d="M52 88h96v64H52z" fill="#06a77d"/><path d="M44 68h112v24H44z" fill="#05906c"/><path d="M100 68v84M100 66q-40-4-28-22t28 22q16-40 28-22t-28 22" fill="none" stroke="#d7263d" stroke-width="9"/>',
  crown: '<path d="M46 140l-8-70 34 28 28-46 28 46 34-28-8 70z" fill="#f5b700"/>',
  watch:
    '<path d="M80 34h40l6 40H74zM74 126h52l-6 40H80z" fill="#5b6b7b"/><circle cx="100" cy="100" r="40" fill="#22303c"/><path d="M100 78v24l16 10" fill="none" stroke="#fff" stroke-width="6"/>',
  headphones:
    '<path d="M52 118v-14a48 48 0 0 1 96 0v14" fill="none" stroke="#22303c" stroke-width="11"/><path d="M42 108h24v42H42zM134 108h24v42h-24z" fill="#0696d6"/>',
  phone: '<rect x="66" y="38" width="68" height="124" rx="12" fill="#22303c"/><rect x="73" y="50" width="54" height="94" fill="#7cc4e8"/>',
  sad: '<g fill="#22303c"><circle cx="74" cy="84" r="9"/><circle cx="126" cy="84" r="9"/></g><path d="M66 138q34-34 68 0" fill="none" stroke="#22303c" stroke-width="9" stroke-linecap="round"/>',
  wheel:
    '<circle cx="100" cy="100" r="60" fill="#f1c40f"/><path d="M100 40v120M40 100h120M58 58l84 84M142 58l-84 84" stroke="#94171f" stroke-width="7"/><circle cx="100" cy="100" r="14" fill="#fff"/>',
};
/**
 * Ties the lists and helpers below to the drawings that exist: a misspelt name fails the type
 * check.
 */
type Drawing = keyof typeof drawings;
/**
 * The position counts, here and in the next list: the number in a file name picks the entry, so a
 * new order changes which picture an address shows.
 */
const prizes: Drawing[] = ['watch', 'headphones', 'phone', 'gift'];
const symbols: Drawing[] = ['cherries', 'lemon', 'grapes', 'bell', 'diamond', 'heart', 'star', 'seven', 'gift', 'crown'];

/**
 * The view box equals the size, so bodies are laid out in plain pixels. The body goes in as it is
 * and must be valid SVG.
 */
const svg = (width: number, height: number, body: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${body}</svg>`;

const plain = (drawing: Drawing): string => svg(200, 200, drawings[drawing]);

/**
 * The circle comes first because SVG paints later shapes over earlier ones.
 */
const disc = (drawing: Drawing, fill: string): string =>
  svg(200, 200, `<circle cx="100" cy="100" r="92" fill="${fill}"/>${drawings[drawing]}`);

/**
 * The x is the middle of the text, because of the anchor, and y is its baseline. The text isn't
 * escaped, so a label must not hold "<" or "&".
 */
const words = (text: string, x: number, y: number, size: number, fill: string): string =>
  `<text x="${x}" y="${y}" font-family="sans-serif" font-size="${size}" font-weight="800" fill="${fill}" text-anchor="middle">${text}</text>`;

/** A plate with a golden edge, under which the game writes a figure. */
const card = (label: string, more = ''): string =>
  svg(
    200,
    130,
    `<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#c42634"/><stop offset="1" stop-color="#6d1018"/></linearGradient></defs>
  <rect x="4" y="4" width="192" height="122" rx="26" fill="url(#g)" stroke="#f1c40f" stroke-width="7"/>${words(label, 100, 44, 25, '#ffe9a8')}${more}`,
  );

/** A thick button. */
const button = (label: string, height: number, [top, side, ink]: [string, string, string]): string =>
  svg(
    280,
    height,
    `<rect y="14" width="280" height="${height - 14}" rx="40" fill="${side}"/>
  <rect width="280" height="${height - 14}" rx="40" fill="${top}"/><path d="M40 8h200q24 0 28 18H12q4-18 28-18z" fill="#fff" opacity=".35"/>${words(label, 140, height / 2 + 6, height / 3, ink)}`,
  );

/** Rays behind the game, and confetti. */
function scenery(number: number, width: number, height: number): string {
  // The remainder wraps round the five skies: number 7 gives index 2, the blue one. A path without
  // a number gives NaN, which finds no entry, hence the fallback to the first.
  const [sky, edge] = skies[number % skies.length] ?? skies[0];
  // The common centre of the rays and the gradient, a little above the middle of the picture.
  const [x, y] = [width / 2, height * 0.36];
  // Each ray is a triangle with its tip at the origin and its base one picture height away, turned
  // by a further 360/14, about 25.7 degrees. The group around the rays moves the origin to the
  // centre.
  const rays = Array.from(
    { length: 14 },
    (_, index) => `<path d="M0 0L${-height * 0.11} ${-height}H${height * 0.11}z" transform="rotate(${(index * 360) / 14})"/>`,
  ).join('');
  // The pieces are sized from the width and placed by fractions of the picture, so the pattern
  // scales with it.
  const confetti = Array.from({ length: 46 }, (_, index) => {
    // Fixed multipliers scatter the pieces without chance, so a background looks the same at each
    // request. For index 1 and number 2, left is (137 + 122) % 100 = 59, thus 0.59, and top is (59
    // + 46) % 97 = 8, thus about 0.08.
    const [left, top] = [((index * 137 + number * 61) % 100) / 100, ((index * 59 + number * 23) % 97) / 97];
    return `<rect width="${width / 60}" height="${width / 32}" rx="2" fill="${['#ffd23f', '#fff', '#ff8fab', '#7ee0ff'][index % 4]}" transform="translate(${left * width} ${top * height}) rotate(${index * 47})"/>`;
  }).join('');
  // The gradient uses the picture's own coordinates, as its centre and radius are given in pixels.
  // The id "g" also occurs in the plates, which is no clash as long as each picture is a document
  // of its own.
  return svg(
    width,
    height,
    `<defs><radialGradient id="g" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="${height * 0.66}"><stop stop-color="${sky}"/><stop offset="1" stop-color="${edge}"/></radialGradient></defs>
    <rect width="${width}" height="${height}" fill="url(#g)"/><g fill="#fff" opacity=".08" transform="translate(${x} ${y})">${rays}</g><g opacity=".55">${confetti}</g>`,
  );
}

/** The picture that a path of the games' folder names. */
function picture(path: string): string | undefined {
  // Takes the digits right before the ending: "background/bg12.png" gives 12. Without digits the
  // result is NaN, and the branches below then use their fallback drawing.
  const number = Number(/(\d+)\.\w+$/.exec(path)?.[1]);
  if (path.startsWith('background/bg')) return scenery(number, 780, 1688);
  // Half the size of the backgrounds above, and one number further on: number 1 here has the
  // colours of number 2 there.
  if (path.startsWith('slots/backgrounds/')) return scenery(number + 1, 390, 844);
  // File numbers count from 1 and list positions from 0. With ten symbols, 1 gives the cherries,
  // 10 the crown, and 11 starts again with the cherries. A 0 would give position -1, which has no
  // entry, so the star is shown.
  if (path.startsWith('slots/p-')) return plain(symbols[(number - 1) % symbols.length] ?? 'star');
  // Must stand before the next test, which would also match this path and, finding no number in
  // it, answer with the gift.
  if (path === 'products/Loser.png') return disc('sad', '#c9d4dc');
  // Four prizes take turns: number 5 gives (5 - 1) % 4 = 0, the watch again.
  if (path.startsWith('products/')) return plain(prizes[(number - 1) % prizes.length] ?? 'gift');
  // Exact names come last. The whole table is drawn at each call though one entry is returned;
  // undefined is what makes the route answer 404.
  return {
    'preview.png': svg(
      640,
      260,
      `<rect width="640" height="260" rx="24" fill="#94171f"/><g transform="translate(230 -16) scale(.9)">${drawings.wheel}</g>
      <text x="320" y="200" font-family="sans-serif" font-size="40" font-weight="700" fill="#f1c40f" text-anchor="middle">Tournez et gagnez</text>`,
    ),
    'components/timeContent.svg': card('Recharge dans'),
    'components/spin.svg': button('JOUER', 150, ['#ffd23f', '#b07d00', '#6d1018']),
    'components/coin.svg': card(
      'Jetons',
      '<circle cx="52" cy="84" r="22" fill="#ffd23f" stroke="#b07d00" stroke-width="5"/><circle cx="52" cy="84" r="11" fill="none" stroke="#b07d00" stroke-width="4"/>',
    ),
    'components/center.png': disc('wheel', '#94171f'),
    'components/sad.svg': disc('sad', '#e2f1f9'),
    'components/subscubtion.png': button('Participer', 90, ['#1c8a44', '#0e5a2a', '#fff']),
    'components/sub-disabled.png': button('Participer', 90, ['#75838e', '#53606a', '#fff']),
  }[path];
}

/** The pictures and sounds of the promotional games. */
export function registerGames(app: Hono): void {
  app.get('/web/games/*', (context) => {
    // The pathname leaves out the query, so parameters added to an address don't change which
    // picture is found.
    const path = new URL(context.req.url).pathname.slice('/web/games/'.length);
    // One day, in seconds. The 404 answer goes out without this header.
    const headers = { 'cache-control': 'max-age=86400' };
    if (path === 'sounds/lose.wav') return context.body(tone(0.8, 420, 130), 200, { ...headers, 'content-type': 'audio/wav' });
    // The address ends in mp3, but the sound is announced as WAV, as the one above is.
    if (path === 'sounds/wheel_tick.mp3') return context.body(tone(0.04, 1200, 900), 200, { ...headers, 'content-type': 'audio/wav' });
    const drawn = picture(path);
    return drawn ? context.body(drawn, 200, { ...headers, 'content-type': 'image/svg+xml' }) : context.notFound();
  });
}
