import type { Server } from 'node:http';
import type { Hono } from 'hono';
import type { World } from '../world/world.ts';
import { registerAssistant } from './assistant.ts';
import { registerBanner } from './banner.ts';
import { registerConference } from './conference.ts';
import { registerGames } from './games.ts';
import { registerPayment } from './payment.ts';
import { registerPlatform } from './platform.ts';
import { registerServices } from './services.ts';
import { registerSocial } from './social.ts';

/** What other firms and the platform's own web site offer. The returned function ends the video rooms. */
export function registerOutside(app: Hono, world: World, server: Server): () => void {
  registerServices(app, world);
  registerAssistant(app, world);
  registerPayment(app, world);
  registerGames(app);
  registerPlatform(app);
  registerSocial(app);
  registerBanner(app);
  return registerConference(app, server);
}
