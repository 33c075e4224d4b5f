export function verifArabicLang(text: string): boolean {
  return /[\u0600-\u06ff]/.test(text);
}

/** A user's text runs as its own letters do, whatever the language of the app. */
export function lettersDirection(text: string | null | undefined): 'ltr' | 'rtl' {
  return verifArabicLang(text ?? '') ? 'rtl' : 'ltr';
}

/** Lower case without accents and joined letters, for a search: "neph" finds "Néphrologue", and "coeur" "Cœur". */
export function plainLetters(text: string): string {
  return text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().replaceAll('œ', 'oe').replaceAll('æ', 'ae');
}

/** The digits of a text; those of an Arabic keyboard become the ones that the server reads. */
export function digitsOf(text: string): string {
  return latinDigits(text).replace(/\D/g, '');
}

/** What tells one phone number from another: neither its groups nor its dial code, nor the 0 that takes that one's place. */
export const phoneDigits = (phone: string | null | undefined): string =>
  digitsOf(phone ?? '').replace(/^(00)?(21[236](?=\d{8,10}$))?0?/, '');

export function latinDigits(text: string): string {
  return text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660));
}
