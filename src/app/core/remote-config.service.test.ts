import { isNewerThanStore } from './remote-config.service';

it.each([
  ['3.1.10', '3.1.9', true],
  ['3.1.9', '3.1.10', false],
  ['3.1.9', '3.1.9', false],
  ['3.1.9', undefined, false],
])('an installed %s beside the store’s %s counts as a beta: %s', (installed, store, beta) => {
  expect(isNewerThanStore(installed, store)).toBe(beta);
});
