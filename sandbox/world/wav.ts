/** A short tone as a WAV file, rising, falling or neither. */
export function tone(seconds: number, from: number, to: number): Uint8Array<ArrayBuffer> {
  // One byte per sample, so the sample count is also the size of the data.
  const [rate, header] = [8000, 44];
  const samples = Math.round(rate * seconds);
  const view = new DataView(new ArrayBuffer(header + samples));
  const text = (at: number, letters: string) => [...letters].forEach((letter, index) => view.setUint8(at + index, letter.charCodeAt(0)));
  text(0, 'RIFF');
  // The size leaves out the first 8 bytes: half a second has 4000 samples and gives 4036.
  view.setUint32(4, header - 8 + samples, true);
  text(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, rate, true);
  view.setUint32(28, rate, true);
  view.setUint16(32, 1, true);
  view.setUint16(34, 8, true);
  text(36, 'data');
  view.setUint32(40, samples, true);
  let phase = 0;
  for (let index = 0; index < samples; index++) {
    const done = index / samples;
    // Adding up the phase lets the pitch glide without jumps.
    phase += (2 * Math.PI * (from + (to - from) * done)) / rate;
    // Silence is 128; the swing of 60 fades towards 0, keeping values within 68 to 188.
    view.setUint8(header + index, 128 + Math.round(60 * (1 - done) * Math.sin(phase)));
  }
  return new Uint8Array(view.buffer);
}
