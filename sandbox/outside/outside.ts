import type { Hono } from 'hono';
import type { World } from '../world/world.ts';
import { registerPayment } from './payment.ts';
import { registerPlatform } from './platform.ts';
import { registerServices } from './services.ts';

/** What other firms and the platform's own web site offer. */
export function registerOutside(app: Hono, world: World): void {
  registerServices(app, world);
  registerPayment(app, world);
  registerPlatform(app);
}
