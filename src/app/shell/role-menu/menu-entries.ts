/*
 * Holds the entries of the side menus as plain data: a constant list for the doctor's side, and
 * two functions that build theirs from the texts of the current language.
 */
import type { Section } from '../../core/language.service';

export interface MenuEntry {
  title: string;
  /**
   * The doctor's menu tracks its rows by this value, so it must be unique within appPages.
   */
  url: string;
  icon: string;
}

/** The doctor's and the secretary's pages, always in French. */
export const appPages: readonly Omit<MenuEntry, 'icon'>[] = [
  { title: 'Mon agenda', url: '/doctor-dash' },
  { title: 'Mes messages', url: '/inbox' },
  { title: 'Questions médicales', url: '/questions' },
  { title: 'Pharmacies', url: '/pharmacie' },
  { title: 'Statistiques', url: '/statistique' },
  { title: 'Paramètres', url: '/parametre' },
  { title: 'Assistance technique', url: '/staff-technique' },
];

/** What patients and visitors may open. */
export function appUser(texts: Section<'menu'>): MenuEntry[] {
  // A new list at each call, so another language needs another call. MenuActions.open and
  // AuthGuard compare '/user-dashbord' literally; a changed spelling has to be changed there too.
  return [
    { title: texts.Accueil, url: '/user-dashbord', icon: 'assets/img/new_logo.svg' },
    { title: texts.Medecins, url: '/user-speciality', icon: 'assets/accueil/doctors.svg' },
    { title: texts.Pharmacies, url: '/pharmacie', icon: 'assets/accueil/pharmacie.svg' },
    { title: texts.Medicaments, url: '/user-medicament', icon: 'assets/accueil/medicament.svg' },
    { title: texts.Questions, url: '/user-question', icon: 'assets/accueil/question.svg' },
    { title: texts.Magazine, url: '/user-magasin', icon: 'assets/accueil/magazine.svg' },
  ];
}

/** The patient's own pages. */
export function appUser2(texts: Section<'menu'>): MenuEntry[] {
  // AuthGuard lets a signed-in session through to '/user-profil' on an exact match.
  return [
    { title: texts.profil, url: '/user-profil', icon: 'assets/telemed/icon-user.svg' },
    { title: texts.agenda, url: '/user-agenda', icon: 'assets/telemed/user-agenda.svg' },
    { title: texts.messages, url: '/user-messages', icon: 'assets/telemed/inbox.svg' },
    { title: texts.Favoris, url: '/user-favoris', icon: 'assets/accueil/favoris.svg' },
  ];
}
