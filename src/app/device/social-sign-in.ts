import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

export interface FacebookProfile { id: string; name: string; first_name: string; email?: string }
export interface GoogleAccount { email: string; userId: string; displayName: string; familyName: string; givenName: string }

/** Sign-in with an account of another service. Rejects when the person cancels or it fails. */
@Service()
export class SocialSignIn {
  private readonly platform = inject(PhonePlatform);

  async facebook(): Promise<FacebookProfile> {
    if (this.platform.kind !== 'phone') return (await this.simulated()).facebookProfile();
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.initialize({ facebook: environment.facebook });
    await SocialLogin.login({ provider: 'facebook', options: { permissions: ['public_profile', 'email'] } });
    const { profile } = await SocialLogin.providerSpecificCall({
      call: 'facebook#getProfile',
      options: { fields: ['id', 'name', 'email', 'first_name'] },
    });
    if (!profile?.id) throw new Error('Facebook gave no profile');
    const { id, name, first_name, email } = profile;
    return { id, name: name ?? '', first_name: first_name ?? '', ...(email ? { email } : {}) };
  }

  async google(): Promise<GoogleAccount> {
    if (this.platform.kind !== 'phone') return (await this.simulated()).googleAccount();
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.initialize({ google: { webClientId: environment.googleClientId } });
    const { result } = await SocialLogin.login({ provider: 'google', options: {} });
    if (result.responseType !== 'online' || !result.profile.id) throw new Error('Google gave no profile');
    const { id, email, name, familyName, givenName } = result.profile;
    return { userId: id, email: email ?? '', displayName: name ?? '', familyName: familyName ?? '', givenName: givenName ?? '' };
  }

  private async simulated() {
    const simulated = await simulation();
    if (!simulated) throw new Error('Sign-in with another account needs the phone');
    return simulated;
  }
}
