type SimulatedPhone = typeof import('./simulated-phone/index');

/** Stands in for `simulation.ts` in the phone's build, which so carries nothing of the simulated phone. */
export async function simulation(): Promise<SimulatedPhone | null> {
  return null;
}
