import { followLink, shortened } from '../world/links.ts';
import type { Endpoint } from './call.ts';

/** The link that a doctor's QR code holds. */
export const deeplinkGenerator: Endpoint = (call) => ({
  shortLink: shortened(call.world, followLink(call.world, call.doctor('i_doctor').id, 'qr')),
});
