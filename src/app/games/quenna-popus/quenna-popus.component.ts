/*
 * Shows one of three views of the wheel's outcome, starting from `index`, and takes a winner into
 * the prize draw. In the prize view `participate` enters the player and moves on to the ticket,
 * while `giveUp` asks first and then closes. Both remove the stored `wheel-prize`; as long as it
 * is there, the wheel offers this form again whenever it opens.
 */
import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { RemoteConfigService } from '../../core/remote-config.service';
import { underWay } from '../../core/under-way';
import { ownWayBack } from '../../core/way-back';
import { DeviceStore } from '../../device/store';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { refillCountdown } from '../hour';
import { PrizeDraw } from '../prize-draw.service';

/** What the wheel has to say: no token is left (0), a prize was won (1), and, once the entry stands, its ticket (2). */
@Component({
  selector: 'app-quenna-popus',
  imports: [FallbackPictureDirective, TextFieldComponent],
  templateUrl: './quenna-popus.component.html',
  styleUrl: './quenna-popus.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuennaPopusComponent {
  private readonly device = inject(DeviceStore);
  private readonly draw = inject(PrizeDraw);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  readonly index = input.required<0 | 1>();
  /** The prize's number. */
  readonly product = input('');

  protected readonly cdn = inject(RemoteConfigService).getCurrentAppRemoteConfigStatus().cdn_url;
  protected readonly time = refillCountdown('--:--');
  /**
   * Follows the opener's `index` but can also be set from here, which an input can't; that is how
   * the ticket, view 2, is reached.
   */
  protected readonly view = linkedSignal<0 | 1 | 2>(() => this.index());
  private readonly known = this.draw.known();
  protected readonly nom = signal(this.known.name);
  protected readonly tel = signal(this.known.phone);
  protected readonly id = signal('');
  protected readonly sending = underWay();

  constructor() {
    // The condition is true only in view 1, where a prize can still be lost; the other two views
    // have nothing to give up.
    ownWayBack(
      () => this.giveUp(),
      () => this.view() === 1,
    );
  }

  private async giveUp(): Promise<void> {
    // Nothing is given up while an entry is being sent.
    if (this.sending()) return;
    const sure = await this.popUps.ask({
      title: 'Renoncer au prix ?',
      text: 'Sans inscription, vous ne participez pas au tirage au sort.',
      yes: 'Renoncer',
      no: 'Continuer',
      destroys: true,
      dir: 'ltr',
    });
    if (!sure) return;
    // Only after a yes, and before closing, so that the wheel doesn't bring up a prize that was
    // turned down.
    await this.device.remove('wheel-prize');
    await this.popUp.close();
  }

  /**
   * The name needs at least three characters and the phone exactly eight: "Al" is too short, "Ali"
   * will do.
   */
  protected complete(): boolean {
    return this.nom().length > 2 && this.tel().length === 8;
  }

  /** The ticket shows once the player is in the draw, not before. */
  protected async participate(): Promise<void> {
    if (!this.complete()) return;
    const id = await this.sending.run(() =>
      this.draw.enter({ name: this.nom(), phone: this.tel(), email: this.known.email, id_product: this.product(), address: '' }),
    );
    // Without an id there is no entry: the prize stays stored and the form stays open for another
    // try.
    if (id === undefined) return;
    await this.device.remove('wheel-prize');
    this.id.set(id);
    this.view.set(2);
  }
}
