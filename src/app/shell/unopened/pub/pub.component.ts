import { afterNextRender, Component, DestroyRef, ElementRef, inject, input } from '@angular/core';
import { environment } from '../../../../environments/environment';
import { PopUp, PopUps } from '../../../core/pop-ups.service';
import { Session } from '../../../core/session.service';
import { DeviceStore } from '../../../device/store';
import { bannerAddress, bannerReport } from './banner-page';

export interface BannerContent {
  url: string;
  id_banner: string | number;
}

/**
 * A partner's banner page. It is outside code: it stands in a frame of its own and speaks by messages `{ banner, value }`.
 * It is told "getId" with the login, the banner's id and the value that it kept; it answers "publicFunc" (true: the user
 * wants to be contacted; else it is done) and "SetBanner" (a value to keep for the next banner).
 */
@Component({
  selector: 'app-pub',
  template: '',
  styles: `
    :host {
      display: block;
      block-size: 90vh;
      background: var(--vantu-card);
    }
  `,
})
export class PubComponent {
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private stop: () => void = () => undefined;

  readonly content = input.required<BannerContent>();

  constructor() {
    afterNextRender(() => this.load());
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  ionViewWillLeave(): void {
    this.stop();
  }

  /** The partner's page is done; `wanted`: the user would like to be contacted. */
  private end(wanted: unknown): void {
    void this.popUp.close();
    if (wanted) void this.popUps.toast('vous serez contacté par un agent QUENNA... ');
  }

  private load(): void {
    const page = bannerAddress(this.content().url, environment.bannerHost, location.origin);
    if (!page) return;
    const frame = document.createElement('iframe');
    frame.title = 'Publicité';
    frame.style.cssText = 'inline-size:100%;block-size:100%;border:0';
    // A page of our own origin gets none: with it, it could reach the app.
    const own = page.origin === location.origin;
    frame.sandbox.value = `allow-scripts allow-forms allow-popups${own ? '' : ' allow-same-origin'}`;
    frame.addEventListener('load', () => setTimeout(() => void this.greet(frame, own ? '*' : page.origin), 500));
    frame.src = page.href;

    const receive = (message: MessageEvent) => {
      if (message.source !== frame.contentWindow || message.origin !== (own ? 'null' : page.origin)) return;
      const report = bannerReport(message.data);
      if (report?.banner === 'publicFunc') this.end(report.value);
      if (report?.banner === 'SetBanner') void this.device.set('banner_game', report.value);
    };
    addEventListener('message', receive);
    this.stop = () => {
      removeEventListener('message', receive);
      frame.remove();
    };
    this.host.append(frame);
  }

  private async greet(frame: HTMLIFrameElement, origin: string): Promise<void> {
    const kept = await this.device.get('banner_game');
    const login = this.auth.medecin()?.data.id_login ?? '';
    frame.contentWindow?.postMessage({ banner: 'getId', value: [login, this.content().id_banner, kept] }, origin);
  }
}
