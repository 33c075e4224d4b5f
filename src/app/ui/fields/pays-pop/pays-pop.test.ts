import { StoreService } from '../../../core/store.service';
import { searchPays } from './pays-pop.component';

it.each([
  ['', 14], ['  TUN ', 1], ['تون', 1], ['egypte', 0], ['tn', 0],
])('%j finds %i of the countries', (text, found) => expect(searchPays(new StoreService().pays, text)).toHaveLength(found));
