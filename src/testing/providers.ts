import { Panels } from '../app/core/panels';
import { RoomPanels } from '../app/ways/room-panels.service';

/** What every test has, as the app itself. */
export default [{ provide: Panels, useExisting: RoomPanels }];
