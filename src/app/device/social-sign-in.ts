import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** What the service itself signed or can vouch for: the platform believes nothing else. */
interface Proof {
  token: string;
}
export interface FacebookProfile extends Proof {
  id: string;
  name: string;
  first_name: string;
  email?: string;
}
export interface GoogleAccount extends Proof {
  email: string;
  userId: string;
  displayName: string;
  familyName: string;
  givenName: string;
}

export interface GoogleCalendarAccess {
  email: string;
  accessToken: string;
}

/** Sign-in with an account of another service. Rejects when the person cancels or it fails. */
@Service()
export class SocialSignIn {
  private readonly platform = inject(PhonePlatform);

  async facebook(): Promise<FacebookProfile> {
    if (this.platform.kind !== 'phone') return (await this.simulated()).facebookProfile();
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.initialize({ facebook: environment.facebook });
    const { result } = await SocialLogin.login({ provider: 'facebook', options: { permissions: ['public_profile', 'email'] } });
    // Android gives an access token, which the platform shows to Facebook; limited log-ins give a signed one.
    const token = result.idToken ?? result.accessToken?.token;
    const { profile } = await SocialLogin.providerSpecificCall({
      call: 'facebook#getProfile',
      options: { fields: ['id', 'name', 'email', 'first_name'] },
      // The plug-in would keep the account's token, which is needed once, for whoever comes next.
    }).finally(() => SocialLogin.logout({ provider: 'facebook' }).catch(console.error));
    if (!profile?.id || !token) throw new Error('Facebook gave no profile');
    const { id, name, first_name, email } = profile;
    return { token, id, name: name ?? '', first_name: first_name ?? '', ...(email ? { email } : {}) };
  }

  async google(): Promise<GoogleAccount> {
    if (this.platform.kind !== 'phone') return (await this.simulated()).googleAccount();
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.initialize({ google: { webClientId: environment.googleClientId } });
    const { result } = await SocialLogin.login({ provider: 'google', options: {} });
    if (result.responseType !== 'online' || !result.profile.id || !result.idToken) throw new Error('Google gave no profile');
    const { id, email, name, familyName, givenName } = result.profile;
    return {
      token: result.idToken,
      userId: id,
      email: email ?? '',
      displayName: name ?? '',
      familyName: familyName ?? '',
      givenName: givenName ?? '',
    };
  }

  /** Asks for the account's calendar too; its token opens that to whoever holds it. */
  async googleCalendar(): Promise<GoogleCalendarAccess> {
    if (this.platform.kind !== 'phone') return (await this.simulated()).googleAccount();
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.initialize({ google: { webClientId: environment.googleClientId } });
    const scopes = ['profile', 'email', 'openid', ...['', '.events'].map((part) => `https://www.googleapis.com/auth/calendar${part}`)];
    const { result } = await SocialLogin.login({ provider: 'google', options: { scopes } });
    if (result.responseType !== 'online' || !result.accessToken?.token) throw new Error('Google gave no access');
    return { email: result.profile.email ?? '', accessToken: result.accessToken.token };
  }

  /** Takes the Google account away from the app. */
  async leaveGoogle(): Promise<void> {
    // The simulated phone remembers none.
    if (this.platform.kind !== 'phone') return void (await this.simulated());
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.initialize({ google: { webClientId: environment.googleClientId } });
    await SocialLogin.logout({ provider: 'google' });
  }

  private async simulated() {
    const simulated = await simulation();
    if (!simulated) throw new Error('Sign-in with another account needs the phone');
    return simulated;
  }
}
