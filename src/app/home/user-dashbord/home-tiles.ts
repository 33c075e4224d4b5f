/*
 * Builds the data behind the two groups of tiles on the home. Both functions take a section of
 * texts and combine it with fixed ids, icons and targets, so calling them again with other texts
 * gives the same tiles under other names. Nothing is kept between calls, and filtering by `cnx` is
 * left to the caller.
 */
import type { Section } from '../../core/language.service';
import type { Shortcut } from '../home-shortcuts.service';

/** A shortcut: `to` names what it opens, `cnx` keeps it for signed-in patients. */
export interface HomeTile {
  name: string;
  icon: string;
  /**
   * A CSS length with its unit, such as '35px', bound directly to the inline size of the picture.
   */
  width: string;
  to: Shortcut;
  cnx: boolean;
}

export interface SpecialityTile {
  id: string;
  name: string;
  icon: string;
  /** Its row, from 1. */
  index: number;
}

/**
 * Returns every tile, those for signed-in patients included, in the order they are shown. The row
 * tracks its tiles by `to`, so two tiles must not share a target.
 */
export function menuTiles(texts: Section<'dashbord'>): HomeTile[] {
  // For example, 'agenda' with 'telemed/user-agenda' and 30 becomes the icon
  // 'assets/telemed/user-agenda.svg' and the width '30px'. `cnx` is false unless a tile says
  // otherwise.
  const tile = (key: keyof typeof texts, icon: string, width: number, to: Shortcut, cnx = false) => ({
    name: texts[key],
    icon: `assets/${icon}.svg`,
    width: `${width}px`,
    to,
    cnx,
  });
  return [
    tile('medecins', 'accueil/doctors-light', 35, 'Médecin'),
    tile('pharmacie', 'accueil/pharmacie', 30, 'Pharmacie'),
    tile('magazine', 'accueil/magazine', 35, 'Magazine'),
    tile('medicament', 'accueil/medicament', 30, 'Médicament'),
    tile('question', 'accueil/question', 30, 'Question'),
    tile('labo', 'sep/labo', 30, 'Labo'),
    tile('favoris', 'accueil/favoris', 30, 'favoris'),
    tile('agenda', 'telemed/user-agenda', 30, 'agenda', true),
    tile('messages', 'telemed/inbox', 30, 'msg', true),
    tile('notif', 'telemed/ic-notification', 30, 'notif', true),
  ];
}

/**
 * The icon is a file name of its own and need not resemble the key: 'Nephrologue' uses 'plo'. The
 * last row has four entries, and SpecialityTilesComponent adds its "all" tile there as the fifth.
 */
const specialities: readonly (readonly [id: string, key: keyof Section<'speciality'>, icon: string])[][] = [
  [
    ['29', 'Dentiste', 'dentiste'],
    ['78', 'Pneumologue', 'pneumologue'],
    ['13', 'Cardiologue', 'cardiologue'],
    ['39', 'Gynecologue', 'gynecologue'],
    ['36', 'Generaliste', 'generaliste'],
  ],
  [
    ['30', 'Dermatologue', 'dermatologue'],
    ['64', 'Neurologue', 'neurologue'],
    ['20', 'Orthopediste', 'orthopediste'],
    ['35', 'Gastro', 'gastro'],
    ['70', 'ORL', 'orl'],
  ],
  [
    ['65', 'Nutritionniste', 'nutritionniste'],
    ['31', 'Diabetologue', 'diabetologue'],
    ['62', 'Nephrologue', 'plo'],
    ['66', 'Ophtalmologue', 'ophtalmo'],
  ],
];

/** The specialities asked for most, in three rows. */
export function specialityTiles(texts: Section<'speciality'>): SpecialityTile[][] {
  // The position in the outer array gives the row number, so the tiles of the first row get index
  // 1 and those of the third get 3.
  return specialities.map((row, index) =>
    row.map(([id, key, icon]) => ({ id, name: texts[key], icon: `assets/sep/${icon}.svg`, index: index + 1 })),
  );
}
