/*
 * Taps the price keypad as a user would and compares the price that confirming emits; null means
 * nothing was emitted.
 */
import { show } from '../../../testing/screen';
import { TelemedPriceComponent } from './telemed-price.component';

it.each([
  [85, '77', '857'],
  ['', '0', null],
  ['', '05', '5'],
  [60, '5', '605'],
  [857, '<', '85'],
  ['', '<', null],
  [1234, '5', '1234'],
  [1234, '<<5', '125'],
])('a price of %j and the keys %s', async (price, keys, confirmed) => {
  const screen = await show(TelemedPriceComponent, { price });
  let answer: unknown = null;
  screen.fixture.componentInstance.SetSelecteprice.subscribe((text) => (answer = (JSON.parse(text) as { price: string }).price));
  // A `<` in the keys stands for the delete button, found by its label.
  for (const key of keys) await screen.tap(key === '<' ? 'Effacer' : key);
  await screen.tap('Modifier prix');
  expect(answer).toBe(confirmed);
});
