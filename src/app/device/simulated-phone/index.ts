export { pressBackOnEscape } from './back';
export { allowPushes, configuredText, fetchAndActivate, followTopic, launched, links, pushes, pushesAllowed, pushToken, texts } from './services';
export { exitApp } from './screen';

/** The version that the simulated phone has installed. */
export const version = '3.1.6';
