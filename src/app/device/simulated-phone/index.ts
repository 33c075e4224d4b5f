export { pressBackOnEscape } from './back';
export { showPage } from './page';
export { picture, share } from './person';
export { placesNear } from './places';
export {
  call,
  clearNotices,
  exitApp,
  noticeTaps,
  overlayGranted,
  removeNotice,
  requestOverlay,
  say,
  scanCode,
  showNotice,
  showSettings,
  touchReader,
} from './screen';
export {
  allowPushes,
  companionInstalled,
  companionMessages,
  configuredText,
  fetchAndActivate,
  followTopic,
  forgetPushToken,
  launched,
  links,
  pushes,
  pushesAllowed,
  pushToken,
  tellCompanion,
  texts,
  track,
} from './services';
export { facebookProfile, googleAccount } from './sign-in';

/** The version that the simulated phone has installed. */
export const version = '3.1.6';
/** What a text message ends with that this phone hands to the app. */
export const appHash = 'SimVantu+01';
