export interface PageSlice<T> {
  page: number;
  perPage: number;
  pre_page: number | null;
  next_page: number | null;
  total: number;
  totalPages: number;
  data: T[];
}

/** One page of a list, counted from 1. */
export function paginator<T>(items: readonly T[], current?: number, size?: number): PageSlice<T> {
  const page = current || 1;
  const perPage = size || 10;
  const totalPages = Math.ceil(items.length / perPage);
  return {
    page,
    perPage,
    totalPages,
    pre_page: page - 1 || null,
    next_page: totalPages > page ? page + 1 : null,
    total: items.length,
    data: items.slice((page - 1) * perPage, page * perPage),
  };
}
