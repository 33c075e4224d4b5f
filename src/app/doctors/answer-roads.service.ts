import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Panels } from '../core/panels';
import { PopUps } from '../core/pop-ups.service';
import { Session } from '../core/session.service';
import type { AnsweringDoctor } from '../records/question';
import { DoctorProfiles } from './doctor-profiles.service';

/** The ways from a question to another screen, which must not open beneath the panels in view. */
@Service()
export class AnswerRoads {
  private readonly auth = inject(Session);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);

  /** The doctor's profile; 1 is the tab to book. With `chat` it opens the conversation by itself. */
  async toDoctor({ id }: Pick<AnsweringDoctor, 'id'>, index: 0 | 1, chat = false): Promise<void> {
    await this.popUps.closeAll();
    // A profile that has just closed has dropped the wish for a conversation.
    if (chat) this.profiles.ChatLogin.set(true);
    await this.profiles.open(id, { index });
  }

  /** The form to ask; whoever isn't signed in logs in first. */
  async ask(): Promise<void> {
    if (this.auth.isAuthenticated()) await this.panels.askQuestion();
    else await this.logInToAsk();
  }

  /** The log-in, which then opens the form to ask. */
  async logInToAsk(): Promise<void> {
    await this.popUps.closeAll();
    await this.navigation.navigateForward('/new-login', { queryParams: { from: 'user-question', room: 1, route: 'user-question' } });
  }
}
