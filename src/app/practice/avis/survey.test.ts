/*
 * Checks how raw survey replies become answers, reasons and colours, above all for replies that
 * are missing, out of range or written oddly.
 */
import { getBG, reviewsOf } from './survey';

/**
 * One record in gives one review out, hence the assertion on the first element.
 */
const read = (review: unknown) => reviewsOf([{ name: 'Ali', date_time_rdv: '2026-05-04 09:30', review }])[0]!;

describe('what patients answered', () => {
  // "0 " still counts as 0, since leading digits are enough for a reply. For question 1 a reply of
  // 3 lies outside the two answers and gives null, which is shown in black.
  it.each<[string, unknown, string | null, string]>([
    ['1', 1, 'Oui', '#1BC47D'],
    ['1', '1', 'Oui', '#1BC47D'],
    ['1', '0 ', 'Non', '#E43332'],
    ['1', 3, null, 'black'],
    ['1', 'length', null, 'black'],
    ['1', null, null, 'black'],
    ['2', 0, '', 'black'],
    ['2', '3 ', 'Pas convaincu', '#E43332'],
    ['5', 10, '10', '#7C878E'],
    ['5', 11, null, 'black'],
  ])('question %s, reply %j: %j on %s', (question, reply, answer, colour) => {
    // Questions are numbered from 1 and answers from 0: question "5" is found at index 4.
    const found = read({ [question]: { reply } }).rep[Number(question) - 1]!;
    expect(found).toBe(answer);
    expect(getBG(found)).toBe(colour);
  });

  // Undefined means that the answer has no reply2 at all, null that it has one without a known
  // reason. Reasons are matched more strictly than replies: "02" is refused for its leading zero.
  it.each<[object, string | null | undefined]>([
    [{ reply: 0 }, undefined],
    [{ reply: 1, reply2: null }, null],
    [{ reply: 0, reply2: '2' }, 'Le rendez-vous a été reporté par le médecin'],
    [{ reply: 0, reply2: 2 }, 'Le rendez-vous a été reporté par le médecin'],
    [{ reply: 0, reply2: 'length' }, null],
    [{ reply: 0, reply2: '02' }, null],
    [{ reply: 0, reply2: 9 }, null],
  ])('the reason in %j is %j', (answer, reason) => {
    expect(read({ 1: answer }).reason).toBe(reason);
  });

  it('keep the others when one record has no answers', () => {
    const missing = [null, null, null, null, null];
    expect(reviewsOf([{ name: 'Ali' }, { name: 'Mouna', review: { 1: { reply: 1, comment: 'Merci' } } }])).toMatchObject([
      { rep: missing },
      { rep: ['Oui', ...missing.slice(1)], comment: 'Merci' },
    ]);
  });
});
