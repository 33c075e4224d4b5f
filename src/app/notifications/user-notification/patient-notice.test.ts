/*
 * Checks how a server reply becomes the cards of a patient's notifications: their order, their
 * converted fields, and what happens to entries that can't be read.
 */
import { patientNotices } from './patient-notice';

/**
 * A text is passed on untouched, so that a test can hand over broken JSON; other content is turned
 * into JSON first. Entries count as seen unless told otherwise.
 */
const entry = (id_notification: string, content: unknown, is_viewed: unknown = '1') => ({
  id_notification,
  i_login: '31',
  is_viewed,
  type: 'inbox',
  content: typeof content === 'string' ? content : JSON.stringify(content),
});

it('shows the newest first, and loses no more than the entry that is broken', () => {
  const date = '05-03-2024 09:00:00';
  // The number 0 counts as unread just as '0' does, the numeric id 12 becomes '12', and the text
  // 'null' means a message without words.
  const notices = patientNotices([
    entry('1', { id: 12, sender: 'Dr Ben Salah', content: 'null', date }, 0),
    entry('2', '{'),
    entry('3', 'null'),
    entry('4', '5'),
    null,
    entry('5', { id: '13', sender: 'Dr Trabelsi', content: 'Bonjour\n  à demain', date, img: 'x.jpg' }),
  ]);
  expect(notices).toEqual([
    {
      id_notification: '5',
      type: 'inbox',
      unread: false,
      id: '13',
      sender: 'Dr Trabelsi',
      content: 'Bonjour\n  à demain',
      file: false,
      ownWords: true,
      date: 'mar. 05 mars 2024',
      img: 'x.jpg',
    },
    {
      id_notification: '1',
      type: 'inbox',
      unread: true,
      id: '12',
      sender: 'Dr Ben Salah',
      content: null,
      file: false,
      ownWords: false,
      date: 'mar. 05 mars 2024',
      img: '',
    },
  ]);
  const files = ['ordonnance#883474986', 'appel manqué'].map((content, place) => entry(String(place), { content, date }));
  // The cards come reversed: false belongs to "appel manqué", true to the "ordonnance#" entry.
  expect(patientNotices(files).map(({ file }) => file)).toEqual([false, true]);
  expect(patientNotices({ response: 'none' })).toEqual([]);
});
