// Builds the app for phones and brings the Android project up to date: `node scripts/phone.ts`.
import { execFileSync } from 'node:child_process';
import { cpSync, readFileSync, writeFileSync } from 'node:fs';

/**
 * The settings that `writeSettings` reads. The imported module is cast to this shape, so a field
 * that is absent there goes unnoticed by the compiler.
 */
interface PhoneSettings {
  linkDomain: string;
  paymentReturn: string;
  shortLinks: string;
  guestRoomHost: string;
  facebook: { appId: string; clientToken: string };
}

/** Every permission that the app's own code needs, with what for. Those of a plug-in's inner working come with the plug-in. */
const permissions: Record<string, string> = {
  INTERNET: 'the platform',
  ACCESS_COARSE_LOCATION: 'doctors and pharmacies nearby',
  ACCESS_FINE_LOCATION: 'directions',
  CAMERA: 'video consultations, photos',
  RECORD_AUDIO: 'video consultations, voice notes',
  MODIFY_AUDIO_SETTINGS: 'video consultations, loudspeaker',
  SYSTEM_ALERT_WINDOW: 'incoming calls over other apps',
  CALL_PHONE: 'calling a practice',
  POST_NOTIFICATIONS: 'reminders, waiting room',
  VIBRATE: 'incoming calls',
};

const main = 'android/app/src/main';
const manifest = `${main}/AndroidManifest.xml`;

/**
 * The command writes straight to the terminal. A failure ends the whole script, so no later step
 * works on the result of a broken one.
 */
function run(command: string, ...parameters: string[]): void {
  try {
    execFileSync(command, parameters, { stdio: 'inherit' });
  } catch {
    console.error(`«${[command, ...parameters].join(' ')}» failed; the Android project is not up to date.`);
    process.exit(1);
  }
}

function writePermissions(): void {
  const lines = Object.entries(permissions).map(
    ([name, use]) => `    <uses-permission android:name="android.permission.${name}" /> <!-- ${use} -->\n`,
  );
  const text = readFileSync(manifest, 'utf8');
  // The `s` flag lets the dots run across lines. Both comments are captured and written back,
  // since the next run has to find them again.
  const block = /(<!-- permissions:.*?-->\n).*?( *<!-- end of permissions -->)/s;
  if (!block.test(text)) {
    console.error(`${manifest} has lost the two comments between which its permissions stand.`);
    process.exit(1);
  }
  writeFileSync(
    manifest,
    text.replace(block, (_, start: string, end: string) => start + lines.join('') + end),
  );
}

/** What the manifest needs of the build's settings. */
async function writeSettings(): Promise<void> {
  // This path is relative to the script, while the other paths depend on the folder in which it is
  // started. Held in a variable, it isn't resolved by TypeScript, hence the cast.
  const settings = '../src/environments/environment.phone.ts';
  const { environment } = (await import(settings)) as { environment: PhoneSettings };
  const { linkDomain, paymentReturn, shortLinks, guestRoomHost, facebook } = environment;
  // `new URL` throws on anything but an absolute address, so `paymentReturn` and `shortLinks` need
  // their scheme.
  const values = {
    link_domain: linkDomain,
    // The web site's other name.
    second_link_domain: new URL(paymentReturn).hostname,
    short_link_host: new URL(shortLinks).hostname,
    guest_room_host: guestRoomHost,
    facebook_app_id: facebook.appId,
    facebook_client_token: facebook.clientToken,
    facebook_scheme: `fb${facebook.appId}`,
  };
  // The ampersand comes first: `a<b` becomes `a&lt;b`, whereas in the other order the new `&`
  // would be escaped once more, to `a&amp;lt;b`. Android's string resources want a backslash
  // before an apostrophe.
  const escaped = (value: string) => value.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll("'", "\\'");
  const lines = Object.entries(values).map(
    ([name, value]) => `    <string name="${name}" translatable="false">${escaped(value)}</string>\n`,
  );
  writeFileSync(
    `${main}/res/values/settings.xml`,
    `<?xml version="1.0" encoding="utf-8"?>\n<!-- written by scripts/phone.ts -->\n<resources>\n${lines.join('')}</resources>\n`,
  );
}

// A failed build ends the script here, before the manifest and the settings are touched.
run('ng', 'build', '--configuration', 'phone');
writePermissions();
await writeSettings();
// The phone plays the notices' sound by itself.
cpSync('src/assets/ringtones/notif.mp3', `${main}/res/raw/notif.mp3`);
// Comes last because it copies the web build into the Android project, so that build must be
// finished.
run('cap', 'sync', 'android');
