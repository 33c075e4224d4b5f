/*
 * Checks how a message's text is sorted into a kind, what its one-line preview shows, and when it
 * counts as unread. In the previews an empty object stands for something without a text of its
 * own, such as a file, and null for a message that says nothing.
 */
import { environment } from '../../environments/environment';
import type { InboxMessageRecord } from '../records/inbox';
import { isUnread, messageKind, previewOf } from './message-kind';

const web = environment.webHost;
const chat = `${web}/uploads/telemed_chat`;

// An address is a file only if it makes up the whole text and lies on the platform's own host:
// with words after it, or inside another site's address, it stays text.
it.each([
  [null, 'none', null],
  ['Bonjour docteur', 'text', { text: 'Bonjour docteur' }],
  [20123456 as unknown as string, 'text', { text: '20123456' }],
  [`${chat}/radio.jpg`, 'picture', {}],
  [`${chat}/bilan.pdf`, 'document', {}],
  [`${chat}/Bilan de mai (2).pdf`, 'document', {}],
  [`${chat}/radio.jpg Voici la radio.`, 'text', { text: `${chat}/radio.jpg Voici la radio.` }],
  [`${chat}/photo.heic`, 'document', {}],
  [`${chat}/film.mp4`, 'document', {}],
  [`${chat}/wav/note.wav`, 'voice note', {}],
  [`Voici sa page : ${web}/medecin/tunis-12.html`, 'text', { text: `Voici sa page : ${web}/medecin/tunis-12.html` }],
  [`https://elsewhere.example/?${chat}/a.png`, 'text', { text: `https://elsewhere.example/?${chat}/a.png` }],
  ['appel manqué', 'missed call', { text: 'appel manqué' }],
  ['Appel manqué', 'text', { text: 'Appel manqué' }],
  ['ordonnance#57', 'prescription', {}],
  ['J’ai perdu mon ordonnance', 'text', { text: 'J’ai perdu mon ordonnance' }],
])('takes «%s» for a %s', (message, kind, preview) => {
  expect({ kind: messageKind(message).kind, preview: previewOf({ message, is_attach: '' }) }).toEqual({ kind, preview });
});

// Two kinds are attached, so the missing text doesn't make the preview null.
it('names documents that came without a text', () => expect(previewOf({ message: null, is_attach: 'png,pdf' })).toEqual({}));

// A missing `is_read` counts like null, while '0' already counts as read. Sender ids match as
// number or text.
it.each([
  [{ is_read: null, from_i_login: '12' }, true],
  [{ is_read: null, from_i_login: 12 }, true],
  [{ from_i_login: '12' }, true],
  [{ is_read: '0', from_i_login: '12' }, false],
  [{ is_read: null, from_i_login: '31' }, false],
])('%o from 12 is unread: %s', (message, unread) => expect(isUnread(message as InboxMessageRecord, '12')).toBe(unread));
