import { InjectionToken } from '@angular/core';
import type { RoomPanels } from '../ways/room-panels.service';

/** Another room's panels, each opened by one call; `await panels.name(…).closed` gives the result of its component. */
export const Panels = new InjectionToken<RoomPanels>('Panels');
