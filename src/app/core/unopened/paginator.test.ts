import { paginator } from './paginator';

it('cuts a list into pages', () => {
  const items = Array.from({ length: 25 }, (_, index) => index);
  expect(paginator(items, 3, 10)).toMatchObject({ data: [20, 21, 22, 23, 24], pre_page: 2, next_page: null, totalPages: 3 });
  expect(paginator(items)).toMatchObject({ perPage: 10, pre_page: null, next_page: 2 });
});
