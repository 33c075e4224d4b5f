/*
 * Derives one signal, blocked, from the loading state, the network status and the lock of the
 * status message. The template draws the backdrop from it, and the back button's handler asks the
 * same signal, so touches and the back button are held up under the same condition.
 */
import { Component, computed, DestroyRef, inject } from '@angular/core';
import { Loading } from '../../core/loading.service';
import { NetworkService } from '../../core/network.service';
import { StatusMessages } from '../../core/status-messages';
import { BackButton } from '../../device/back-button';
import { ConnectionStatus } from '../../records/status';
import { VantuLoaderComponent } from '../../ui/pictures/vantu-loader/vantu-loader.component';

/** Covers the whole app, open panels included, while something is under way; alone it also keeps an offline app from being used. */
@Component({
  selector: 'app-loading-overlay',
  imports: [VantuLoaderComponent],
  template: `
    @if (blocked()) {
      <div class="backdrop">
        @if (loading.shown()) {
          <div class="block">
            <img src="assets/img/Logo-Vantu-(Blanc).svg" alt="" width="80" height="80" />
            <app-vantu-loader loaderId="local-loader" color="white" invertPer="10%" />
          </div>
        }
      </div>
    }
  `,
  styles: `
    /* It takes all touches at once, and shows itself to those who have to wait. */
    .backdrop {
      position: fixed;
      z-index: var(--layer-cover);
      inset: 0;
      display: grid;
      place-items: center;
      background: rgb(0 0 0 / 60%);
      touch-action: none;
      animation: show 0.2s 0.4s backwards;
    }
    @keyframes show {
      from {
        opacity: 0;
      }
    }
    /* Its text must not lie on the page's. */
    .block {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-5);
      padding: var(--space-5);
      border-radius: var(--radius-large);
      margin: var(--space-4);
      background: #10181f;
    }
  `,
})
export class LoadingOverlayComponent {
  protected readonly loading = inject(Loading);
  private readonly network = inject(NetworkService);
  private readonly statusBar = inject(StatusMessages);
  /**
   * Loading blocks whatever the network says. Without loading, both being offline and the lock are
   * needed: offline with lock false leaves the app usable, offline with lock true gives the bare
   * backdrop without logo and loader.
   */
  protected readonly blocked = computed(
    () =>
      this.loading.shown()
      || (this.network.getCurrentNetworkStatus() === ConnectionStatus.Offline && this.statusBar.dialogServiceData().lock),
  );

  constructor() {
    // The action is empty, so a press taken here does nothing. The condition is passed as a
    // function and so reads the current state, not the one at creation. What handle returns is run
    // on destroy, which ties the handler to this component's life.
    inject(DestroyRef).onDestroy(
      inject(BackButton).handle(
        'cover',
        () => undefined,
        () => this.blocked(),
      ),
    );
  }
}
