import { appReview } from './appreview.ts';
import type { Endpoint } from './call.ts';
import { doctorInfos } from './doctorInfos.ts';
import { fcmNotif } from './fcmNotif.ts';
import { getPatientNotif } from './getpatientnotif.ts';
import { inscription } from './inscription.ts';
import { isVersion } from './isversion.ts';
import { locations } from './locations.ts';
import { login } from './login.ts';
import { patientInfo } from './patientInfo.ts';
import { resetPwd } from './resetpwd.ts';
import { socialLogin } from './sociallogin.ts';
import { specialities } from './specialities.ts';
import { support } from './support.ts';
import { updateUserInfo } from './updateUserInfo.ts';

/** Every address below /api/, letter by letter: `Teleconsult/` and `teleconsult/` are two. */
export const endpoints = new Map<string, Endpoint>(Object.entries({
  'appreview/': appReview,
  'doctorInfos/': doctorInfos,
  'fcmNotif/': fcmNotif,
  'getpatientnotif/': getPatientNotif,
  'inscription/': inscription,
  'isversion/': isVersion,
  'locations/': locations,
  'login/': login,
  'patientInfo/': patientInfo,
  'resetpwd/': resetPwd,
  'sociallogin/': socialLogin,
  'specialities/': specialities,
  'support/': support,
  'updateUserInfo/': updateUserInfo,
}));
