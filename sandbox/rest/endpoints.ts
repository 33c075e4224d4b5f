import { appointementPatient } from './appointementPatient.ts';
import { appointments } from './appointments.ts';
import { appReview } from './appreview.ts';
import type { Endpoint } from './call.ts';
import { deeplinkGenerator } from './deeplinkGenerator.ts';
import { doctorDetails } from './doctorDetails.ts';
import { doctorInfos } from './doctorInfos.ts';
import { doctors } from './doctors.ts';
import { doctorsReminders } from './doctorsReminders.ts';
import { fcmNotif } from './fcmNotif.ts';
import { getPatientNotif } from './getpatientnotif.ts';
import { getPreviewDoctor } from './getPreviewDoctor.ts';
import { inbox } from './inbox.ts';
import { inscription } from './inscription.ts';
import { isVersion } from './isversion.ts';
import { jeuxQuenna } from './jeuxquenna.ts';
import { live } from './live.ts';
import { locations } from './locations.ts';
import { login } from './login.ts';
import { magazine } from './magazine.ts';
import { getMotifs, insertMotif, motifConfig } from './motives.ts';
import { notification } from './notification.ts';
import { addRdv } from './patient-addRdv.ts';
import { patientRdv } from './patient-rdv.ts';
import { patientFollows } from './patientFollows.ts';
import { patientInfo } from './patientInfo.ts';
import { patientQuestions } from './PatientQuestions.ts';
import { patients } from './patients.ts';
import { pharmaceuticals } from './pharmaceuticals.ts';
import { pharmacy } from './pharmacy.ts';
import { publishing } from './publishing.ts';
import { questions } from './questions.ts';
import { repondeur } from './repondeur.ts';
import { resetPwd } from './resetpwd.ts';
import { reviews } from './reviews.ts';
import { sendNotif } from './sendnotif.ts';
import { socialLogin } from './sociallogin.ts';
import { specialities } from './specialities.ts';
import { stats } from './stats.ts';
import { support } from './support.ts';
import { teleconsult } from './teleconsult.ts';
import { teleconsultByKey } from './teleconsult-by-key.ts';
import { updateUserInfo } from './updateUserInfo.ts';
import { uploadFile } from './uploadfile.ts';
import { vantuPhone } from './vantuphone.ts';
import { virement } from './virement.ts';

/** Every address below /api/, letter by letter: `Teleconsult/` and `teleconsult/` are two. */
export const endpoints = new Map<string, Endpoint>(
  Object.entries({
    'appointementPatient/': appointementPatient,
    'appointments/': appointments,
    'appreview/': appReview,
    'deeplinkGenerator/': deeplinkGenerator,
    'doctorDetails/': doctorDetails,
    'doctorInfos/': doctorInfos,
    'doctors/': doctors,
    'doctorsReminders/': doctorsReminders,
    'fcmNotif/': fcmNotif,
    'getmotifs/': getMotifs,
    'getpatientnotif/': getPatientNotif,
    'getPreviewDoctor/': getPreviewDoctor,
    'inbox/': inbox,
    'inscription/': inscription,
    'insertMotif/': insertMotif,
    'isversion/': isVersion,
    'jeuxquenna/': jeuxQuenna,
    'live/': live,
    'locations/': locations,
    'login/': login,
    'magazine/': magazine,
    'motifConfig/': motifConfig,
    'notification/': notification,
    'patient/addRdv/': addRdv,
    'patient/rdv/': patientRdv,
    'patientFollows/': patientFollows,
    'patientInfo/': patientInfo,
    'PatientQuestions/': patientQuestions,
    'patients/': patients,
    'pharmaceuticals/': pharmaceuticals,
    'pharmacy/': pharmacy,
    'publishing/': publishing,
    'questions/': questions,
    'repondeur/': repondeur,
    'resetpwd/': resetPwd,
    'reviews/': reviews,
    'sendnotif/': sendNotif,
    'sociallogin/': socialLogin,
    'specialities/': specialities,
    'stats/': stats,
    'support/': support,
    'Teleconsult/': teleconsultByKey,
    'teleconsult/': teleconsult,
    'updateUserInfo/': updateUserInfo,
    'uploadfile/': uploadFile,
    'vantuphone/': vantuPhone,
    'virement/': virement,
  }),
);
