import type { Hono } from 'hono';

const colors = ['#f1c40f', '#e67e22', '#e74c3c', '#9b59b6', '#3498db', '#1abc9c', '#2ecc71', '#ff7eb6', '#f39c12', '#16a085'];
const prizes = ['⌚', '🎧', '📱', '🚲'];
const symbols = ['🍒', '🍋', '🍇', '🔔', '💎', '🍀', '⭐', '🍉', '🎁', '👑'];

const svg = (width: number, height: number, body: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${body}</svg>`;

const disc = (symbol: string, fill: string): string =>
  svg(200, 200, `<circle cx="100" cy="100" r="92" fill="${fill}"/><text x="100" y="134" font-size="96" text-anchor="middle">${symbol}</text>`);

const card = (label: string, fill: string, width = 240): string =>
  svg(width, 90, `<rect width="${width}" height="90" rx="24" fill="${fill}"/><text x="${width / 2}" y="32" font-family="sans-serif" font-size="18" font-weight="700" fill="#fff" text-anchor="middle">${label}</text>`);

function scenery(number: number, width: number, height: number): string {
  const [sky, hill] = [colors[number % colors.length], colors[(number + 3) % colors.length]];
  return svg(width, height, `<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="${sky}"/><stop offset="1" stop-color="#22303c"/></linearGradient></defs>
    <rect width="${width}" height="${height}" fill="url(#g)"/><circle cx="${80 + number * 50}" cy="150" r="60" fill="#fff" opacity=".25"/>
    <path d="M0 ${height * 0.8}q${width / 4}-90 ${width / 2}-20t${width / 2}-20v${height}H0z" fill="${hill}" opacity=".6"/>`);
}

/** A short tone as a WAV file, falling or not. */
function tone(seconds: number, from: number, to: number): Uint8Array<ArrayBuffer> {
  const [rate, header] = [8000, 44];
  const samples = Math.round(rate * seconds);
  const view = new DataView(new ArrayBuffer(header + samples));
  const text = (at: number, letters: string) => [...letters].forEach((letter, index) => view.setUint8(at + index, letter.charCodeAt(0)));
  text(0, 'RIFF');
  view.setUint32(4, header - 8 + samples, true);
  text(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, rate, true);
  view.setUint32(28, rate, true);
  view.setUint16(32, 1, true);
  view.setUint16(34, 8, true);
  text(36, 'data');
  view.setUint32(40, samples, true);
  let phase = 0;
  for (let index = 0; index < samples; index++) {
    const done = index / samples;
    phase += (2 * Math.PI * (from + (to - from) * done)) / rate;
    view.setUint8(header + index, 128 + Math.round(60 * (1 - done) * Math.sin(phase)));
  }
  return new Uint8Array(view.buffer);
}

/** The picture that a path of the games' folder names. */
function picture(path: string): string | undefined {
  const number = Number(/(\d+)\.\w+$/.exec(path)?.[1]);
  if (path.startsWith('background/bg')) return scenery(number, 780, 1688);
  if (path.startsWith('slots/backgrounds/')) return scenery(number + 4, 390, 844);
  if (path.startsWith('slots/p-')) return disc(symbols[(number - 1) % symbols.length] ?? '', '#fff');
  if (path === 'products/Loser.png') return disc('😕', '#94a5b1');
  if (path.startsWith('products/')) return disc(prizes[(number - 1) % prizes.length] ?? '', '#fff');
  return {
    'preview.png': svg(640, 260, `<rect width="640" height="260" rx="24" fill="#94171f"/><text x="320" y="120" font-size="84" text-anchor="middle">🎡</text>
      <text x="320" y="200" font-family="sans-serif" font-size="40" font-weight="700" fill="#f1c40f" text-anchor="middle">Tournez et gagnez</text>`),
    'components/timeContent.svg': card('Recharge dans', '#94171f'),
    'components/spin.svg': card('', '#f1c40f').replace('</svg>', '<text x="120" y="58" font-family="sans-serif" font-size="34" font-weight="800" fill="#94171f" text-anchor="middle">JOUER</text></svg>'),
    'components/coin.svg': card('Jetons', '#94171f'),
    'components/center.png': disc('🎯', '#94171f'),
    'components/sad.svg': disc('😢', '#e2f1f9'),
    'components/subscubtion.png': card('Participer', '#1c8a44', 320),
    'components/sub-disabled.png': card('Participer', '#94a5b1', 320),
  }[path];
}

/** The pictures and sounds of the promotional games. */
export function registerGames(app: Hono): void {
  app.get('/web/games/*', (context) => {
    const path = new URL(context.req.url).pathname.slice('/web/games/'.length);
    const headers = { 'cache-control': 'max-age=86400' };
    if (path === 'sounds/lose.wav') return context.body(tone(0.8, 420, 130), 200, { ...headers, 'content-type': 'audio/wav' });
    if (path === 'sounds/wheel_tick.mp3') return context.body(tone(0.04, 1200, 900), 200, { ...headers, 'content-type': 'audio/wav' });
    const drawn = picture(path);
    return drawn ? context.body(drawn, 200, { ...headers, 'content-type': 'image/svg+xml' }) : context.notFound();
  });
}
