/** What speaks against a new password; blanks at its ends are no part of it. */
export function refusal(pwd1: string, pwd2: string): 'short' | 'different' | null {
  if (pwd1.trim().length < 6) return 'short';
  return pwd1.trim() === pwd2.trim() ? null : 'different';
}
