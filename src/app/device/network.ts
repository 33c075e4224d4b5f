import { Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type ConnectionStatus, Network } from '@capacitor/network';
import { map, share } from 'rxjs';
import { pluginEvents } from './plugin-events';

/** Whether it leads anywhere is another question: many a clinic's network never passes the check behind `connected`. */
const isOnline = ({ connectionType }: ConnectionStatus) => connectionType !== 'none';

/** Whether the phone has a connection. */
@Service()
export class Connectivity {
  /** True when the connection is back, false when it is lost. */
  readonly changes = pluginEvents<ConnectionStatus>((next) => Network.addListener('networkStatusChange', next)).pipe(
    map(isOnline),
    takeUntilDestroyed(),
    share(),
  );

  async online(): Promise<boolean> {
    return isOnline(await Network.getStatus());
  }
}
