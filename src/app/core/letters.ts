export function verifArabicLang(text: string): boolean {
  return /[\u0600-\u06ff]/.test(text);
}

/** A user's text runs as its own letters do, whatever the language of the app. */
export function lettersDirection(text: string | null | undefined): 'ltr' | 'rtl' {
  return verifArabicLang(text ?? '') ? 'rtl' : 'ltr';
}

/** Lower case without accents and joined letters, for a search: "neph" finds "Néphrologue", and "coeur" "Cœur". */
export function plainLetters(text: string): string {
  return latinDigits(text).normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().replaceAll('œ', 'oe').replaceAll('æ', 'ae');
}

/** The digits of a text; those of an Arabic keyboard become the ones that the server reads. */
export function digitsOf(text: string): string {
  return latinDigits(text).replace(/\D/g, '');
}

/** What tells one phone number from another: neither its groups nor its dial code, nor the 0 that takes that one's place. */
export const phoneDigits = (phone: string | null | undefined): string =>
  digitsOf(phone ?? '').replace(/^(00)?(21[236](?=\d{8,10}$))?0?/, '');

/**
 * A text with the digits that the server reads: Arabic and Persian keyboards have their own. Numbers and addresses copied from a
 * chat or from the contacts bring invisible marks of their direction, too.
 */
export function latinDigits(text: string): string {
  return text.replace(/\p{Bidi_Control}/gu, '').replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) % 16));
}

/** A number as people type it, in whichever digits and groups of them, with a comma or a point; NaN for what is none. */
export function typedDecimal(text: string): number {
  const number = latinDigits(text)
    .trim()
    .replace(/\s(?=\d{3}\b)/g, '')
    .replace(/[,٫]/, '.');
  return number ? Number(number) : NaN;
}
