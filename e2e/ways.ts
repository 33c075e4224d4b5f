/** Every way into the app leads to a screen of its own. The tables say what an address, a message, a link and a button open, and for whom it is another screen. */
export const accounts = { visitor: null, patient: 'patient@vantu.tn', doctor: 'docteur@vantu.tn', secretary: 'secretaire@vantu.tn' };
/**
 * The roles are the keys of `accounts`, so they can't drift apart from the sign-ins: visitor,
 * patient, doctor and secretary, of whom the visitor has null for want of an account. Another key
 * there makes the compiler ask for an entry of the same name in `menus` and in `settings`, which
 * leave out just one role each. `homes` has no such type and has to be completed by hand.
 */
export type Role = keyof typeof accounts;
/**
 * Holds only the exceptions. A role that is missing here gets the screen named in the row itself,
 * so an entry is needed just where that role ends up somewhere else. `{ visitor: logInPage }` thus
 * says something about the visitor and leaves patient, doctor and secretary with the row's own
 * screen.
 */
type Elsewhere = Partial<Record<Role, string>>;
/**
 * Read a row as: `what` opens `screen`, unless `elsewhere` has an entry for the role.
 * `/user-profil` names `app-user-profil`, then `stays` for the visitor and `agenda` for doctor and
 * secretary, so only the patient sees the profile. The form of `what` depends on the table: an
 * address with its query, a message type followed by a space and its JSON, a link's path or bare
 * word, or a button's label. `screen` is any string, as it also holds results like `outside` or
 * `unfolds`; the compiler won't catch a misspelt one.
 */
export type Way = [what: string, screen: string, elsewhere?: Elsewhere];

/**
 * Reached in two ways: a visitor is sent here from the rows that carry `forPractice` or
 * `signedIn`, and the buttons for signing out end here for patient, doctor and secretary. A change
 * of this name therefore touches the tables of addresses, messages, links, menus and settings at
 * once.
 */
export const logInPage = 'app-new-login';
/**
 * The two start screens, named once because rows use them both as a target and as the place where
 * the wrong role lands. `/user-agenda {}` as a message, for example, opens the patient's own
 * agenda but sends doctor and secretary to `agenda`, which is a different screen. `/new-profil`
 * does the reverse and sends visitor and patient to `home`.
 */
const [agenda, home] = ['app-agenda', 'app-user-dashbord'];
/**
 * The start screen by role, with an entry for each of the four. The row for `/` in `addresses`
 * states the same thing in its own form, `home` with `agenda` for doctor and secretary, and isn't
 * derived from this object. Whoever changes a role's start screen has to change both.
 */
export const homes = { visitor: home, patient: home, doctor: agenda, secretary: agenda };
/** A page of the platform's site. */
export const outside = 'Page web';
/** Nothing opens. */
export const stays = 'the same screen';
/**
 * Third element for the screens of doctor and secretary, who are absent here and so get the row's
 * own screen. `/inbox` with it reads: the visitor lands on `app-new-login`, the patient stays
 * where he is, doctor and secretary see `app-inbox`. Many rows share this one object, so an edit
 * changes the expectation for each of them; a row that differs for one role needs an object of its
 * own, as `/new-profil` has.
 */
const forPractice = { visitor: logInPage, patient: stays };
/**
 * The counterpart of `forPractice`, but not its mirror image: the visitor has no entry, so he gets
 * the row's screen just like the patient, without signing in. `/web/poser-ma-question` opens
 * `app-user-pose-question` for both, while doctor and secretary remain where they are. Where a
 * visitor has to sign in first, as for the message `/user-messages {}`, the row spells out its own
 * exceptions.
 */
const forPatients = { doctor: stays, secretary: stays };
/**
 * For screens that ask for an account but not for a certain role. `/chat` with it opens
 * `app-chat-new` for patient, doctor and secretary alike, and the log-in page for the visitor.
 */
const signedIn = { visitor: logInPage };

/** All addresses of the app. A new one must be entered here. */
export const addresses: Way[] = [
  ['/pharmacie', 'app-pharmacie'],
  ['/', home, { doctor: agenda, secretary: agenda }],
  ['/user-dashbord', home, forPatients],
  ['/user-speciality', 'app-user-speciality'],
  ['/user-gouv?id=5&name=Cardiologue', 'app-user-gouv'],
  ['/user-doctor?id=5&name=Cardiologue&ville={"id_location":"1","name":"Tunis"}', 'app-user-doctor'],
  ['/user-doctor-detais?data={"id":"1001"}', 'app-user-doctor-detais'],
  ['/user-doctor-info', 'app-user-doctor-info'],
  ['/user-medicament', 'app-user-medicament'],
  ['/filter-medicament', 'app-filter-medicament'],
  ['/user-question', 'app-user-question'],
  ['/user-magasin', 'app-user-magasin'],
  ['/user-magazine-categorie', 'app-user-magazine-categorie'],
  ['/user-videos', 'app-user-videos'],
  ['/vantuqr', 'app-vantuqr'],
  ['/staff-technique', 'app-staff-technique'],
  ['/slides', 'app-slides'],
  ['/inscription', 'app-inscription'],
  ['/resetpwd', 'app-resetpwd'],
  ['/new-login', stays, { visitor: logInPage }],
  ['/config-loading', stays],
  ['/alert-page', 'app-alertpage'],
  ['/user-profil', 'app-user-profil', { visitor: stays, doctor: agenda, secretary: agenda }],
  ['/user-agenda', 'app-user-agenda'],
  ['/user-rdv-info', 'app-user-rdv-info'],
  ['/user-messages', 'app-user-messages'],
  ['/user-chat?id=501&nom=Dr Salma Ben Youssef', 'app-user-chat', signedIn],
  ['/user-favoris', 'app-user-favoris'],
  ['/user-notification', 'app-user-notification', { visitor: logInPage, doctor: agenda, secretary: agenda }],
  ['/user-telemed-menu', 'app-user-telemed-menu'],
  ['/user-telemed-doctors', 'app-user-telemed-doctors'],
  ['/user-telemedcine', 'app-user-telemedcine'],
  // No doctor expects this person in a waiting room.
  ['/user-salle-attente', home, { doctor: agenda, secretary: agenda }],
  ['/doctor-telemedcine', 'app-doctor-telemedcine', forPractice],
  ['/doctor-room', 'app-doctor-room', forPractice],
  // Nobody is being called.
  ['/doctor-call', 'app-doctor-room', forPractice],
  ['/doctor-telemed-histo', 'app-doctor-telemed-histo', forPractice],
  ['/doctor-telemed-wallet', 'app-doctor-telemed-wallet', forPractice],
  ['/doctor-telemed-setting', 'app-doctor-telemed-setting', forPractice],
  ['/new-profil', 'app-new-profil', { visitor: home, patient: home }],
  ['/inbox', 'app-inbox', forPractice],
  ['/chat', 'app-chat-new', signedIn],
  ['/questions', 'app-questions', forPractice],
  ['/statistique', 'app-statistique', forPractice],
  ['/parametre', 'app-parametre', forPractice],
  ['/agenda', agenda, forPractice],
  ['/doctor-dash?path=/inbox', 'app-inbox', forPractice],
];

/** What a tapped push message opens, by its type. */
export const messages: Way[] = [
  ['/assist-tech {"title":"Nouveautés","text":"Découvrez la nouvelle version."}', 'app-notification-popup'],
  ['/vantu-phone {}', 'app-vantu-phone', { visitor: stays, patient: stays }],
  ['/user-chat {"id":"501","option":"{\\"name\\":\\"Dr Salma Ben Youssef\\"}"}', 'app-user-chat', signedIn],
  ['/poser-ma-question {}', 'app-user-pose-question', forPatients],
  ['/quenna {"game":"slot"}', 'app-slot'],
  ['/quenna {}', 'app-spin-wheel'],
  ['/doctorDetails {"id":"1001"}', 'app-user-doctor-detais'],
  ['/publishing {"id":"QUESTION"}', 'app-user-detais-question'],
  ['/pharmaceuticals {"id":"1"}', 'app-user-fiche-medicament'],
  ['/magazine {"id":"1","categorie":"Santé"}', 'app-user-article'],
  ['/inbox {}', 'app-inbox', forPractice],
  ['/questions {}', 'app-questions', forPractice],
  ['/statistique {}', 'app-statistique', forPractice],
  ['/parametre {}', 'app-parametre', forPractice],
  ['/agenda {}', agenda, forPractice],
  ['/notifications {}', 'app-notification', forPractice],
  ['/user-notification {}', 'app-user-notification', { visitor: logInPage, doctor: agenda, secretary: agenda }],
  ['/user-agenda {}', 'app-user-agenda', { visitor: logInPage, doctor: agenda, secretary: agenda }],
  ['/user-messages {}', 'app-user-messages', { visitor: logInPage, doctor: agenda, secretary: agenda }],
  // Any other page of the app.
  ['/user-favoris {}', 'app-user-favoris', { visitor: stays, doctor: agenda, secretary: agenda }],
];

/** What a link opens: to a page of the platform's site, or a short one. */
export const links: Way[] = [
  ['/web/medecin/cardiologue/tunis', 'app-user-doctor'],
  ['/web/medecin/cardiologue/nulle-part', 'app-user-gouv'],
  ['/web/medecin/cardiologue/tunis/la-marsa', 'app-user-doctor'],
  ['/web/medecin/cardiologue/tunis/dr-salma-ben-youssef-1001.html', 'app-user-doctor-detais'],
  ['/web/medecin', 'app-user-speciality'],
  ['/web/medecin/cardiologue', 'app-user-gouv'],
  ['/web/question-medicale', 'app-user-question'],
  ['/web/medical-question', 'app-user-question'],
  ['/web/pharmacie/jour/tunis', 'app-pharmacie'],
  // Doctors sign up on the site itself.
  ['/web/inscription', outside],
  ['/web/question-medicale/coeur/palpitations-QUESTION.html', 'app-user-detais-question'],
  ['/web/medicament/doliprane-1.html', 'app-user-fiche-medicament'],
  ['/web/magazine-medical', 'app-user-magasin'],
  ['/web/magazine-medical/sommeil-1.html', 'app-user-article'],
  ['/web/poser-ma-question', 'app-user-pose-question', forPatients],
  ['/app?mode=question:QUESTION', 'app-user-detais-question'],
  ['/app?mode=medicament:1', 'app-user-fiche-medicament'],
  ['/app?mode=magazine:1', 'app-user-article'],
  ['/app?mode=doctor:1001', 'app-user-doctor-detais'],
  ['/quenna', 'app-spin-wheel'],
  ['/quenna/x/slot', 'app-slot'],
  ['APPOINTMENT', 'app-rdv-preview'],
  ['TELECONSULTATION', 'app-user-telemedcine', forPatients],
  ['FOLLOW', 'app-vantulink-slides', { visitor: 'app-vantulink-login' }],
  ['/praticien/agenda', agenda, forPractice],
  ['/app?mode=pharmacie', 'app-pharmacie'],
];

/**
 * Stands in the place of a screen, like `stays` and `outside`, for a button that opens a part of
 * the page it is on. It isn't the name of an element, so whoever reads the tables must tell it
 * apart from one. The same label may have either result: 'Changer mot de passe' unfolds in the
 * patient's settings but opens `app-setpwd` in the doctor's.
 */
export const unfolds = 'a section';
/**
 * Spread into the settings of patient and doctor, in both right after 'Mentions légales', itself
 * an entry that unfolds. A text added here appears in both lists at that place; the secretary's
 * list has none of them. The rows need no exceptions by role, because each list in `settings`
 * already belongs to one role.
 */
const legal: Way[] = [
  ['Conditions de service', outside],
  ["Politique d'utilisation des données", outside],
  ["Politique d'utilisation des cookies", outside],
  ['Standards de la communauté', outside],
];

/** The menu's entries, from the first to the last. */
export const menus: Record<Exclude<Role, 'secretary'>, Way[]> = {
  visitor: [
    ['Retour', home],
    ['Accueil', home],
    ['Médecins', 'app-user-speciality'],
    ['Pharmacies', 'app-pharmacie'],
    ['Médicaments', 'app-user-medicament'],
    ['Questions médicales', 'app-user-question'],
    ['Magazine', 'app-user-magasin'],
    ['Assistance technique', 'app-staff-technique'],
    ['Évaluer', 'app-app-review'],
    ['Langue', 'app-select-pays'],
    ['Tunisie', 'app-select-pays'],
    ['Authentification', logInPage],
  ],
  patient: [
    ['Retour', home],
    ['Accueil', home],
    ['Médecins', 'app-user-speciality'],
    ['Pharmacies', 'app-pharmacie'],
    ['Médicaments', 'app-user-medicament'],
    ['Questions médicales', 'app-user-question'],
    ['Magazine', 'app-user-magasin'],
    ['Vantulink', 'app-vantulink'],
    ['Assistance technique', 'app-staff-technique'],
    ['Évaluer', 'app-app-review'],
    ['Langue', 'app-select-pays'],
    ['Tunisie', 'app-select-pays'],
    ['Mon profil', 'app-user-profil'],
    ['Mon agenda', 'app-user-agenda'],
    ['Mes messages', 'app-user-messages'],
    ['Favoris', 'app-user-favoris'],
    ['Se déconnecter', logInPage],
  ],
  doctor: [
    ['Bienvenu', 'app-new-profil'],
    ['Mon agenda', agenda],
    ['Mes messages', 'app-inbox'],
    ['Questions médicales', 'app-questions'],
    ['Pharmacies', 'app-pharmacie'],
    ['Statistiques', 'app-statistique'],
    ['Paramètres', 'app-parametre'],
    ['Assistance technique', 'app-staff-technique'],
    ['Se déconnecter', logInPage],
  ],
};

/** The buttons of each one's own page, forms aside. */
export const settings: Record<Exclude<Role, 'visitor'>, { at: string; way: string; buttons: Way[] }> = {
  patient: {
    at: 'app-user-profil',
    way: '/user-profil',
    buttons: [
      ['Mes rendez-vous', 'app-user-agenda'],
      ['Mes messages', 'app-user-messages'],
      ['Mes questions', 'app-user-question'],
      ['Notifications', 'app-user-notification'],
      ['Données personnelles', unfolds],
      ['Paramètres', unfolds],
      ['Pays', 'app-select-pays'],
      ['Langue', unfolds],
      ['Changer mot de passe', unfolds],
      ['Mentions légales', unfolds],
      ...legal,
      ['Aide et assistance', 'app-staff-technique'],
      ['Version', 'installe la nouvelle version'],
      ['Se déconnecter', logInPage],
    ],
  },
  doctor: {
    at: 'app-parametre',
    way: '/doctor-dash?path=/parametre',
    buttons: [
      ['Voir votre profil', 'app-user-doctor-detais'],
      ['QR code', 'app-vantulink-preview'],
      ['Configurer profil', 'app-new-profil'],
      ['Vantu link', 'app-vantulink-config'],
      ['Médicaments', 'app-user-medicament'],
      ['Pharmacies', 'app-pharmacie'],
      ['Questions', 'app-user-question'],
      ['Partager mon profil', 'copié'],
      ['Répondeur', 'app-repondeur'],
      ['Médecins', 'app-searching'],
      ['Magazine', 'app-user-magasin'],
      ['Vidéos', 'app-user-videos'],
      ['Avis patients', 'app-avis'],
      ['VantuPhone', 'app-call-settings'],
      ['Paramètres', unfolds],
      ['Synch avec google', unfolds],
      ['Changer mot de passe', 'app-setpwd'],
      ['Code d’accés', 'app-security-code'],
      ['Mentions légales', unfolds],
      ...legal,
      ['Aide et Assistance', 'app-staff-technique'],
      ['Version', 'installe la nouvelle version'],
      ['Déconnexion', logInPage],
    ],
  },
  secretary: {
    at: 'app-secretary-setting',
    way: 'Espace secrétaire',
    buttons: [
      ['Ecrire votre message', 'app-user-chat'],
      ['VantuLink', 'app-vantulink-preview'],
      ['VantuCL', 'app-repondeur'],
      ['Notifications', 'app-notification'],
      ['Aide et Assistance', 'app-staff-technique'],
      ['Version', 'installe la nouvelle version'],
      ['Déconnexion', logInPage],
    ],
  },
};
