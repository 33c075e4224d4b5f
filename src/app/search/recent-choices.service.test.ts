/*
 * Checks that a repeated choice moves to the end with its new data.
 */
import { withNewest } from './recent-choices.service';

it('keeps each choice once, the newest last', () => {
  expect(
    withNewest(
      [
        { id: '1', data: 'old' },
        { id: '2', data: 'b' },
      ],
      { id: '1', data: 'new' },
    ),
  ).toEqual([
    { id: '2', data: 'b' },
    { id: '1', data: 'new' },
  ]);
  // The text '1' and the number 1 are different ids, so both stay.
  expect(withNewest([{ id: '1' }], { id: 1 } as never)).toEqual([{ id: '1' }, { id: 1 }]);
});
