import type { Type } from '@angular/core';
import { panes, type Visit } from '../../core/dashboard.service';
import type { InputsOf } from '../../core/pop-ups.service';

/** A page of the app as a part of the dashboard. */
export interface PanePage {
  load: () => Promise<Type<unknown>>;
  inputs: Readonly<Record<string, unknown>>;
}

function page<T>(load: () => Promise<Type<T>>, inputs: InputsOf<T>): PanePage {
  return { load, inputs };
}

const room = (index: number) =>
  page(() => import('../../consultation/doctor-room/doctor-room.page').then((m) => m.DoctorRoomPage), { index, pane: true });

/** What a pane shows, except for the agenda's. Each page starts in its constructor, and stops when the pane is left. */
export function pageOf({ index, rootNotification }: Visit): PanePage {
  switch (index) {
    case panes.inbox:
      return page(() => import('../../chat/inbox/inbox.page').then((m) => m.InboxPage), { pane: true });
    case panes.questions:
      return page(() => import('../../questions/questions/questions.page').then((m) => m.QuestionsPage), { pane: true });
    case panes.statistics:
      return page(() => import('../statistique/statistique.page').then((m) => m.StatistiquePage), { pane: true });
    case panes.settings:
      return page(() => import('../parametre/parametre.page').then((m) => m.ParametrePage), { pane: true, rootNotification });
    case panes.wallet:
      return room(2);
    case panes.consultations:
      return room(1);
    default:
      return room(0);
  }
}
