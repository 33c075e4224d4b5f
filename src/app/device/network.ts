import { Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { registerPlugin } from '@capacitor/core';
import type { ConnectionStatus, NetworkPlugin } from '@capacitor/network';
import { NetworkWeb } from '@capacitor/network/dist/esm/web';
import { map, merge, share, Subject } from 'rxjs';
import { pluginEvents } from './plugin-events';

/** The plug-in with its half for browsers, which by itself it would fetch at each start. */
const Network = registerPlugin<NetworkPlugin>('Network', { web: new NetworkWeb() });

/** Whether the connection leads anywhere is another question: many a clinic's network never passes the check behind `connected`. */
const isOnline = ({ connectionType }: ConnectionStatus) => connectionType !== 'none';

/** Whether the phone has a connection. */
@Service()
export class Connectivity {
  /** The server answers again for another reason than the network: what failed is read anew all the same. */
  readonly regained = new Subject<true>();
  /** True when the connection is back, false when it is lost. */
  readonly changes = merge(
    this.regained,
    pluginEvents<ConnectionStatus>((next) => Network.addListener('networkStatusChange', next)).pipe(map(isOnline)),
  ).pipe(takeUntilDestroyed(), share());

  async online(): Promise<boolean> {
    return isOnline(await Network.getStatus());
  }
}
