import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { listOf, recordOf } from '../core/form';
import { RemoteConfigService } from '../core/remote-config.service';
import { Requests } from '../core/requests.service';
import { OutsideRequests } from '../device/outside-requests';
import { PhonePlatform } from '../device/platform';
import type { PicturedArticle } from '../records/article';
import type { AnsweringDoctor, QuestionRecord } from '../records/question';
import type { RecordId } from '../records/teleconsult';
import { picturedArticles } from './articles';

/** What the assistant can find something similar to. */
export type SimilarSource = 'magazine_similar' | 'question_similar' | 'medicament_similar';

/** The platform's assistant: it proposes articles and answered questions that are like what somebody is reading. */
@Service()
export class VantuaiService {
  private readonly config = inject(RemoteConfigService);
  private readonly outside = inject(OutsideRequests);
  private readonly platform = inject(PhonePlatform);
  private readonly requests = inject(Requests);

  /** The remote configuration can turn it on and off while the app runs. */
  EnableVantuAI(): boolean {
    return this.config.AppRemoteConfig.value?.vantuAi_enabled === true;
  }

  /** Proposals for an item; the questions come without their doctors. Throws when the assistant has none to give. */
  async getSimilars(id: RecordId, source: SimilarSource): Promise<{ magazines: PicturedArticle[]; questions: QuestionRecord[] }> {
    const host = this.platform.native ? environment.assistant : this.config.getCurrentAppRemoteConfigStatus().vantuAI;
    const reply = recordOf<{ magazines?: unknown; questions?: unknown }>(
      await this.outside.json(`${host}content_personalization/api/${source}/${encodeURIComponent(id)}`),
    );
    if (!Array.isArray(reply?.magazines) || !Array.isArray(reply.questions)) throw new Error('No proposals');
    return { magazines: picturedArticles(reply.magazines), questions: listOf<QuestionRecord>(reply.questions) };
  }

  /** The questions with the doctors who answered them, as far as the server knows these. */
  async getPreview(questions: readonly QuestionRecord[]): Promise<QuestionRecord[]> {
    const doctors_id = questions.map(({ i_doctor }) => `${i_doctor}-`).join('');
    const doctors = recordOf<Record<string, AnsweringDoctor>>(await this.requests.read('getPreviewDoctor/', { doctors_id }));
    return questions.map((question) => ({ ...question, doctor: doctors?.[String(question.i_doctor)] ?? question.doctor }));
  }
}
