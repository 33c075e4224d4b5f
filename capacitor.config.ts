/*
 * Tells Capacitor how to wrap the web build in `www-phone` as a phone app.
 */
import type { CapacitorConfig } from '@capacitor/cli';

/**
 * With `launchAutoHide` off the splash screen stays until the app calls `SplashScreen.hide`, so a
 * failed start must call it, too.
 */
const config: CapacitorConfig = {
  appId: 'tn.vantu.app',
  appName: 'Vantu',
  webDir: 'www-phone',
  plugins: {
    SplashScreen: { launchAutoHide: false, backgroundColor: '#ffffff' },
    // The app is light, whatever the phone prefers.
    SystemBars: { style: 'LIGHT' },
    StatusBar: { style: 'LIGHT' },
    LocalNotifications: { smallIcon: 'ic_stat_vantu', iconColor: '#0096D6' },
    FirebaseMessaging: { presentationOptions: [] },
    SocialLogin: { providers: { google: true, facebook: true, apple: false, twitter: false } },
  },
};

export default config;
