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

  /** Sends a line, and keeps it on this phone. */
  async send(id_patient: RecordId, msg: string): Promise<void> {
    const [to, from] = [`pt${id_patient}`, `dr${this.auth.medecin()?.data.id_doctor ?? ''}`] as const;
    await this.log.say(this.socket, { from, to, msg });
  }
}
