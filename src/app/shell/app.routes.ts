/*
 * Maps each address to its screen and to the guards that decide whether it opens. `screens` names
 * only a screen's own guards; `routes` adds `agreed` and `answered` behind them, so a new entry
 * gets both without asking. The router starts a route's guards together, and the earliest in the
 * list that refuses or redirects decides. The empty address has no screen and leads to the home
 * that `FirstScreen` names. `dashboard` is exported because the app's configuration also calls it
 * at start, to fetch the practice's home early.
 */
import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { afterAnswer } from '../core/after-answer';
import { FirstScreen } from '../core/first-screen.service';
import { Guide } from '../core/guide.service';
import { UserDashbordPage } from '../home/user-dashbord/user-dashbord.page';
import { AuthGuard, PracticeGuard, SignedInGuard } from './auth.guard';
import { RootGuard } from './root.guard';

/**
 * `navigated` is false until the router has finished its first navigation, so the first screen
 * passes at once and only later ones wait for `afterAnswer`.
 */
const answered: CanActivateFn = () => !inject(Router).navigated || afterAnswer();

/** Who has tapped a message or a link in the middle of writing is asked first. */
const agreed: CanActivateFn = () => inject(Guide).mayLeave();

/** The practice's home. */
export const dashboard = () => import('../practice/doctor-dash/doctor-dash.page').then((m) => m.DoctorDashPage);

/** One lazy import each, loaded when its address is first opened. */
const screens: Routes = [
  {
    path: 'agenda',
    canActivate: [PracticeGuard],
    // The same module as `dashboard`, with another class taken from it: once either screen has
    // been fetched, the other needs no further download.
    loadComponent: () => import('../practice/doctor-dash/doctor-dash.page').then((m) => m.AgendaPage),
  },
  {
    path: 'questions',
    canActivate: [PracticeGuard],
    // The router loads a screen after its guards have agreed, so a refused visit fetches nothing.
    // If the fetch itself fails and nobody catches it, `AppErrors` recognises wording such as
    // "Failed to fetch dynamically imported module" and shows a failure message when the phone is
    // online, instead of reporting a fault.
    loadComponent: () => import('../questions/questions/questions.page').then((m) => m.QuestionsPage),
  },
  { path: 'inbox', canActivate: [PracticeGuard], loadComponent: () => import('../chat/inbox/inbox.page').then((m) => m.InboxPage) },
  { path: 'chat', canActivate: [SignedInGuard], loadComponent: () => import('../chat/chat-new/chat-new.page').then((m) => m.ChatNewPage) },
  {
    path: 'statistique',
    canActivate: [PracticeGuard],
    loadComponent: () => import('../practice/statistique/statistique.page').then((m) => m.StatistiquePage),
  },
  { path: 'pharmacie', loadComponent: () => import('../medicines/pharmacie/pharmacie.page').then((m) => m.PharmaciePage) },
  { path: 'inscription', loadComponent: () => import('../account/inscription/inscription.page').then((m) => m.InscriptionPage) },
  { path: 'slides', loadComponent: () => import('./slides/slides.page').then((m) => m.SlidesPage) },
  // Nearly everybody's first screen comes with the app itself: nothing is left to fetch for it.
  { path: 'user-dashbord', canActivate: [AuthGuard], component: UserDashbordPage },
  {
    path: 'parametre',
    canActivate: [PracticeGuard],
    loadComponent: () => import('../practice/parametre/parametre.page').then((m) => m.ParametrePage),
  },
  { path: 'resetpwd', loadComponent: () => import('../account/resetpwd/resetpwd.page').then((m) => m.ResetpwdPage) },
  { path: 'user-doctor', loadComponent: () => import('../search/user-doctor/user-doctor.page').then((m) => m.UserDoctorPage) },
  {
    path: 'user-speciality',
    // Without guards of its own, the entry relies on the `?? []` in `routes` and ends up with
    // `[agreed, answered]`.
    loadComponent: () => import('../search/user-speciality/user-speciality.page').then((m) => m.UserSpecialityPage),
  },
  {
    path: 'user-doctor-detais',
    // Addresses are compared by whole segments, so `user-doctor` above doesn't catch this one. The
    // spelling is part of the address: changing it here means changing whatever navigates to it.
    loadComponent: () => import('../profile/user-doctor-detais/user-doctor-detais.page').then((m) => m.UserDoctorDetaisPage),
  },
  { path: 'user-magasin', loadComponent: () => import('../magazine/user-magasin/user-magasin.page').then((m) => m.UserMagasinPage) },
  {
    path: 'user-medicament',
    loadComponent: () => import('../medicines/user-medicament/user-medicament.page').then((m) => m.UserMedicamentPage),
  },
  { path: 'user-question', loadComponent: () => import('../questions/user-question/user-question.page').then((m) => m.UserQuestionPage) },
  { path: 'new-profil', loadComponent: () => import('../practice/new-profil/new-profil.page').then((m) => m.NewProfilPage) },
  {
    path: 'user-doctor-info',
    loadComponent: () => import('../profile/user-doctor-info/user-doctor-info.page').then((m) => m.UserDoctorInfoPage),
  },
  {
    path: 'new-login',
    canActivate: [AuthGuard],
    // `VantuLinkService.scan` comes here with `from=vantulink` and `route=user-dashbord`. As
    // guards run again when query parameters change, the same address with other parameters passes
    // all three guards anew.
    loadComponent: () => import('../account/new-login/new-login.page').then((m) => m.NewLoginPage),
  },
  { path: 'user-videos', loadComponent: () => import('../magazine/user-videos/user-videos.page').then((m) => m.UserVideosPage) },
  { path: 'user-gouv', loadComponent: () => import('../search/user-gouv/user-gouv.page').then((m) => m.UserGouvPage) },
  {
    path: 'staff-technique',
    loadComponent: () => import('../practice/staff-technique/staff-technique.page').then((m) => m.StaffTechniquePage),
  },
  { path: 'user-agenda', loadComponent: () => import('../patient/user-agenda/user-agenda.page').then((m) => m.UserAgendaPage) },
  { path: 'user-messages', loadComponent: () => import('../chat/user-messages/user-messages.page').then((m) => m.UserMessagesPage) },
  { path: 'user-chat', loadComponent: () => import('../chat/user-chat/user-chat.page').then((m) => m.UserChatPage) },
  {
    path: 'user-profil',
    canActivate: [AuthGuard],
    // `AuthGuard` stands on both homes, on the log-in and here, so a change to it touches all
    // four.
    loadComponent: () => import('../patient/user-profil/user-profil.page').then((m) => m.UserProfilPage),
  },
  {
    path: 'user-magazine-categorie',
    loadComponent: () =>
      import('../magazine/user-magazine-categorie/user-magazine-categorie.page').then((m) => m.UserMagazineCategoriePage),
  },
  {
    path: 'filter-medicament',
    loadComponent: () => import('../medicines/filter-medicament/filter-medicament.page').then((m) => m.FilterMedicamentPage),
  },
  { path: 'user-favoris', loadComponent: () => import('../patient/user-favoris/user-favoris.page').then((m) => m.UserFavorisPage) },
  { path: 'user-rdv-info', loadComponent: () => import('../patient/user-rdv-info/user-rdv-info.page').then((m) => m.UserRdvInfoPage) },
  {
    path: 'user-telemedcine',
    loadComponent: () => import('../teleconsultation/user-telemedcine/user-telemedcine.page').then((m) => m.UserTelemedcinePage),
  },
  {
    path: 'user-salle-attente',
    loadComponent: () => import('../teleconsultation/user-salle-attente/user-salle-attente.page').then((m) => m.UserSalleAttentePage),
  },
  {
    path: 'doctor-telemedcine',
    canActivate: [PracticeGuard],
    // Not the same page as `user-telemedcine`: that one comes from another folder and has only the
    // two common guards.
    loadComponent: () => import('../consultation/doctor-telemedcine/doctor-telemedcine.page').then((m) => m.DoctorTelemedcinePage),
  },
  {
    path: 'doctor-room',
    canActivate: [PracticeGuard],
    loadComponent: () => import('../consultation/doctor-room/doctor-room.page').then((m) => m.DoctorRoomPage),
  },
  {
    path: 'user-telemed-menu',
    loadComponent: () => import('../teleconsultation/user-telemed-menu/user-telemed-menu.page').then((m) => m.UserTelemedMenuPage),
  },
  {
    path: 'doctor-call',
    canActivate: [PracticeGuard],
    // A guard of its own stays in front: the list becomes `[PracticeGuard, agreed, answered]`, so
    // where several refuse, the answer of `PracticeGuard` counts.
    loadComponent: () => import('../consultation/doctor-call/doctor-call.page').then((m) => m.DoctorCallPage),
  },
  {
    path: 'doctor-telemed-setting',
    canActivate: [PracticeGuard],
    loadComponent: () => import('../wallet/doctor-telemed-setting/doctor-telemed-setting.page').then((m) => m.DoctorTelemedSettingPage),
  },
  {
    path: 'doctor-telemed-wallet',
    canActivate: [PracticeGuard],
    loadComponent: () => import('../wallet/doctor-telemed-wallet/doctor-telemed-wallet.page').then((m) => m.DoctorTelemedWalletPage),
  },
  {
    path: 'doctor-telemed-histo',
    canActivate: [PracticeGuard],
    loadComponent: () => import('../consultation/doctor-telemed-histo/doctor-telemed-histo.page').then((m) => m.DoctorTelemedHistoPage),
  },
  {
    path: 'user-telemed-doctors',
    // The order of the entries carries no meaning, because each path is a different fixed word. A
    // path with a parameter would change that, since the first match wins.
    loadComponent: () => import('../teleconsultation/user-telemed-doctors/user-telemed-doctors.page').then((m) => m.UserTelemedDoctorsPage),
  },
  { path: 'vantuqr', loadComponent: () => import('../follow/vantuqr/vantuqr.page').then((m) => m.VantuqrPage) },
  {
    path: 'user-notification',
    loadComponent: () => import('../notifications/user-notification/user-notification.page').then((m) => m.UserNotificationPage),
  },
  { path: 'doctor-dash', canActivate: [AuthGuard], loadComponent: dashboard },
  {
    path: 'config-loading',
    canActivate: [RootGuard],
    // The one screen behind `RootGuard`. Starting the browser at this address doesn't open it by
    // itself, because the configuration turns off the router's initial navigation; something has
    // to navigate here.
    loadComponent: () => import('./config-loading/config-loading.page').then((m) => m.ConfigLoadingPage),
  },
  { path: 'alert-page', loadComponent: () => import('./alert-page/alert-page.page').then((m) => m.AlertpagePage) },
];

/** The app's screens. */
export const routes: Routes = [
  // Where a browser has started, its back button leads again: no page's arrow must end there.
  { path: '', pathMatch: 'full', redirectTo: () => inject(FirstScreen).homeOf() },
  ...screens.map((screen) => ({
    ...screen,
    canActivate: [...(screen.canActivate ?? []), agreed, answered],
    // Another conversation is another page, too.
    runGuardsAndResolvers: 'paramsOrQueryParamsChange' as const,
  })),
];
