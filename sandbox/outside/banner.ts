/*
 * Serves a banner page that works in two settings. Put straight into the app, it calls the app's
 * functions on window; in a frame, where they are missing, it posts the same name and value to the
 * parent. The app starts the exchange with getId, called directly or sent as a message whose value
 * is the list of arguments. The page then shows whether a game is known and reports the banner
 * back, while the buttons report true or false.
 */
import type { Hono } from 'hono';
import { html, raw } from 'hono/html';

// The app calls getId; the page answers through the app's entry points, or as a message when it stands in a frame.
const script = `
  function report(name, value) {
    if (typeof window[name] === 'function') window[name](value);
    else window.parent.postMessage({ banner: name, value: value }, '*');
  }
  function getId(login, banner, game) {
    document.getElementById('banner-known').textContent = game == null ? 'Première visite' : 'Déjà vu : ' + game;
    report('SetBanner', banner);
  }
  addEventListener('message', function (message) {
    if (message.source === window.parent && message.data && message.data.banner === 'getId') getId.apply(null, message.data.value);
  });`;

/** A partner's banner page, made to be put into the app with its scripts. */
export function registerBanner(app: Hono): void {
  // raw is needed because html escapes inserted strings, and a browser does not decode entities
  // inside a script. The script must stay a plain one: the buttons' onclick finds report as a
  // global.
  app.get('/outside/banner', (context) =>
    context.html(
      html` <style>
          .partner {
            display: grid;
            place-content: center;
            gap: 16px;
            height: 100%;
            min-height: 420px;
            padding: 24px;
            background: #94171f;
            color: #fff;
            font: 17px/1.4 sans-serif;
            text-align: center;
          }
          .partner > * {
            margin: 0;
          }
          .partner button {
            min-height: 48px;
            border: 0;
            border-radius: 24px;
            background: #f1c40f;
            color: #22303c;
            font: inherit;
            font-weight: 700;
          }
        </style>
        <div class="partner">
          <h2>Gagnez une montre connectée</h2>
          <p>Un agent de notre partenaire vous rappelle.</p>
          <small id="banner-known"></small>
          <button type="button" onclick="report('publicFunc', true)">Être contacté</button>
          <button type="button" onclick="report('publicFunc', false)">Non merci</button>
        </div>
        <script>
          ${raw(script)};
        </script>`,
    ),
  );
}
