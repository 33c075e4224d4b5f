/** The price as the server sends it, or with a number of decimals, in the currency of the country; nothing for a medication without one. */
export function priceText(price: string | number | null | undefined, country: string | null, decimals?: number): string {
  if (price == null || price === '' || Number.isNaN(Number(price))) return '';
  const currency = { ma: 'DM', dz: 'DA' }[country ?? ''] ?? 'TND';
  return `${decimals === undefined ? price : Number(price).toFixed(decimals)} ${currency}`;
}
