import { Component, computed, inject } from '@angular/core';
import { ConnectionStatus } from '../../records/status';
import { EndpointService } from '../../core/endpoint.service';
import { NetworkService } from '../../core/network.service';
import { VantuLoaderComponent } from '../../ui/vantu-loader/vantu-loader.component';

/** Covers the whole app, open panels included, while something is under way; alone it also keeps an offline app from being used. */
@Component({
  selector: 'app-loading-overlay',
  imports: [VantuLoaderComponent],
  template: `
    @if (blocked()) {
      <div class="backdrop">
        @if (auth.Loading.value) {
          <img src="assets/img/Logo-Vantu-(Blanc).svg" alt="" width="80" height="80" />
          <app-vantu-loader loaderId="local-loader" color="white" invertPer="10%" />
        }
      </div>
    }
  `,
  styles: `
    .backdrop {
      position: fixed;
      z-index: 100000;
      inset: 0;
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--space-5);
      background: rgb(0 0 0 / 60%);
      touch-action: none;
    }
  `,
})
export class LoadingOverlayComponent {
  protected readonly auth = inject(EndpointService);
  private readonly network = inject(NetworkService);
  protected readonly blocked = computed(
    () => this.auth.Loading.value || (this.network.status.value === ConnectionStatus.Offline && this.auth.dialogServiceData().lock),
  );
}
