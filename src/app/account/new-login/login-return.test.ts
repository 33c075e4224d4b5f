/*
 * Checks that only a request with an origin leads back, and one for a doctor only with a readable
 * id.
 */
import { loginReturn } from './login-return';

const card = '{"id":"7","nom":"Ben Youssef"}';

it.each([
  [{}, false],
  [{ from: 'user-question', room: '1' }, true],
  [{ from: 'user-doctor-detais', room: card }, true],
  [{ from: 'user-doctor-detais', room: '{"id"' }, false],
])('%j leads back: %s', (request, leads) => {
  expect(loginReturn(request)).toEqual(leads ? request : null);
});
