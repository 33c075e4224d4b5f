/*
 * Draws one icon for each agenda view as an SVG data URL, so that no image file has to be fetched.
 */
import type { AgendaMode } from '../../records/agenda';

/**
 * The markup goes into the URL unescaped: a `#`, as in a hex colour, would cut it short.
 */
const frame = (inside: string) =>
  `data:image/svg+xml;utf8,<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 24 24' fill='none' stroke='currentColor' stroke-width='1.8' stroke-linecap='round' stroke-linejoin='round'>${inside}</svg>`;
/**
 * The calendar page that every view but 'Planning' is drawn on.
 */
const sheet = "<rect x='3' y='4.5' width='18' height='16' rx='3'/><path d='M3 9h18M8 2.5v3.5M16 2.5v3.5'/>";

/** How each view of the agenda looks from afar. */
export const modeIcons: Readonly<Record<AgendaMode, string>> = {
  Jour: frame(`${sheet}<path d='M8 13h8M8 16.5h5'/>`),
  Semaines: frame(`${sheet}<path d='M7.5 12.5v5M12 12.5v5M16.5 12.5v5'/>`),
  Mois: frame(`${sheet}<path d='M7.5 13h.01M12 13h.01M16.5 13h.01M7.5 17h.01M12 17h.01M16.5 17h.01' stroke-width='2.6'/>`),
  Planning: frame("<path d='M9 6h12M9 12h12M9 18h12M4 6h.01M4 12h.01M4 18h.01'/>"),
};
