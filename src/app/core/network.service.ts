import { inject, Service } from '@angular/core';
import { Connectivity } from '../device/network';
import { PhonePlatform } from '../device/platform';
import { ConnectionStatus } from '../records/status';
import { CurrentValue } from './current-value';
import { FirstDrawing } from './first-drawing.service';
import { LanguageService } from './language.service';
import { OpenPopUp, PopUps } from './pop-ups.service';
import { StatusMessages } from './status-messages';

const statusOf = (online: boolean) => (online ? ConnectionStatus.Online : ConnectionStatus.Offline);
const picture = 'assets/svgIcon/allvantu.svg';
const loadAlert = () => import('../ui/panels/alertmodel/alertmodel.component').then((m) => m.AlertmodelComponent);

/** Follows the phone's connection: an alert covers the screen while it is lost, and the status bar reports each change. */
@Service()
export class NetworkService {
  private readonly connectivity = inject(Connectivity);
  private readonly platform = inject(PhonePlatform);
  private readonly firstDrawing = inject(FirstDrawing);
  private readonly statusBar = inject(StatusMessages);
  private readonly popUps = inject(PopUps);
  private readonly texts = inject(LanguageService).section('network-status');
  private readonly picture = new Image();
  private alert: OpenPopUp<unknown> | null = null;
  private known: () => void = () => undefined;
  /** The alert's last change: the next one waits for it, and the first one until the connection is known. */
  private turn = new Promise<void>((known) => (this.known = known));
  /** What goes on without a connection, and is not covered. */
  private readonly spared = new Set<object>();

  readonly status = new CurrentValue(ConnectionStatus.Offline);

  async start(): Promise<void> {
    await this.platform.ready();
    this.connectivity.changes.subscribe((online) => this.change(online));
    const online = await this.connectivity.online();
    this.status.next(statusOf(online));
    this.known();
    if (!online) return this.cover();
    await this.firstDrawing.done;
    // In a browser the alert itself comes over the network: fetch it while there is one.
    this.picture.src = picture;
    await Promise.all([loadAlert(), this.popUps.prepare()]);
  }

  getCurrentNetworkStatus(): ConnectionStatus {
    return this.status.value;
  }

  /** Keeps the screen free for a call, which comes back by itself, until the returned function is called. */
  spare(): () => void {
    const call = {};
    this.spared.add(call);
    void this.cover();
    return () => {
      this.spared.delete(call);
      void this.cover();
    };
  }

  private change(online: boolean): void {
    const status = statusOf(online);
    if (status === this.status.value) return;
    this.status.next(status);
    void this.popUps.clearToast();
    const texts = this.texts();
    if (online) this.statusBar.showNotifs(texts.Online, 'login', false, 'success');
    else this.statusBar.showNotifs(texts.Offline, 'wifi', false, 'danger');
    void this.cover();
  }

  /** Covers the screen while the connection is lost. What is still opening or closing then comes first. */
  private cover(): Promise<void> {
    this.turn = this.turn
      .then(async () => {
        const offline = this.status.value === ConnectionStatus.Offline && !this.spared.size;
        if (offline === !!this.alert) return;
        if (offline) this.alert = await this.openAlert();
        else {
          await this.alert?.close();
          this.alert = null;
        }
      })
      .catch((error: unknown) => console.warn(error));
    return this.turn;
  }

  /** The phone may have forgotten to tell. */
  private async ask(): Promise<void> {
    this.change(await this.connectivity.online());
  }

  private openAlert(): Promise<OpenPopUp<unknown>> {
    const { title, description, button } = this.texts();
    return this.popUps.modal(loadAlert, { img: picture, title, description, button, closeAlert: () => void this.ask() }, { blocker: true });
  }
}
