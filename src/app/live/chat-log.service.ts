import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { DeviceStore } from '../device/store';
import type { SocketChatEntry, SocketPeerId } from '../records/socket';
import type { LiveSocket } from './live-socket';

/** The waiting-room chat lines kept on this device: one list for each party, oldest first. */
@Service()
export class ChatLog {
  private readonly device = inject(DeviceStore);

  async append(party: SocketPeerId, { from, to, msg }: SocketChatEntry): Promise<void> {
    await this.device.update(party, (lines) => [...listOf<SocketChatEntry>(lines), { from, to, msg }]);
  }

  /** Says a line to the other party, and keeps it. */
  async say(socket: Pick<LiveSocket, 'emit'>, line: { from: SocketPeerId; to: SocketPeerId; msg: string }): Promise<void> {
    socket.emit('send_msg', { user: line.to, from: line.from, msg: line.msg });
    await this.append(line.to, line);
  }

  async lines(party: SocketPeerId): Promise<SocketChatEntry[]> {
    return listOf(await this.device.get(party));
  }
}
