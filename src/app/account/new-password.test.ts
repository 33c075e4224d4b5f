/*
 * Plays a server that holds one password, to show how a change whose answer was lost is picked up
 * by the next try.
 */
import { NewPassword } from './new-password';

it('goes on from the password of a try whose answer got lost, and takes a wrong one for wrong', async () => {
  const password = new NewPassword();
  let account = 'ancien';
  const send =
    (lost = false) =>
    (old: string, value: string) => {
      if (old !== account) return Promise.resolve(false);
      account = value;
      return lost ? Promise.reject(new Error('No answer')) : Promise.resolve(true);
    };
  password.pwd1.set('nouveau ');
  await expect(password.change('ancien ', send(true))).rejects.toThrow();
  password.pwd1.set('meilleur');
  // 'ancien' is refused, so the second send offers 'nouveau', which the lost try had set.
  expect([await password.change('ancien', send()), account]).toEqual([true, 'meilleur']);
  const tried = vi.fn(send());
  expect([await password.change('ancien', tried), tried.mock.calls.length]).toEqual([false, 1]);
});
