/*
 * Importing this moves the process's clock to the tests' starting moment.
 */
import { startTestClock } from './world/clock.ts';

startTestClock();
