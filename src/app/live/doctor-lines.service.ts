import { inject, Service } from '@angular/core';
import { EndpointService } from '../core/endpoint.service';
import type { RecordId } from '../records/teleconsult';
import { ChatLog } from './chat-log.service';
import { SocketGlobalService } from './socket-global.service';

/** What the doctor writes to a patient in the waiting room. */
@Service()
export class DoctorLines {
  private readonly auth = inject(EndpointService);
  private readonly log = inject(ChatLog);
  private readonly socket = inject(SocketGlobalService);

  /** Sends a line, and keeps it with those of this run and those of this phone. */
  async send(id_patient: RecordId, msg: string): Promise<void> {
    const [user, from] = [`pt${id_patient}`, `dr${this.auth.medecin()?.data.id_doctor ?? ''}`] as const;
    this.socket.doctor_msgs.update((lines) => [...lines, { to: user, from, msg }]);
    this.socket.emit('send_msg', { user, from, msg });
    await this.log.append(user, { from, to: user, msg });
  }
}
