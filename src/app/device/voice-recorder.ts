import { inject, Service } from '@angular/core';
import { Capture } from './capture';
import { PhonePlatform } from './platform';
import { VantuPhone } from './vantu-phone';

/** Enough for a voice: half a minute is under a megabyte. */
const rate = 16_000;

/** Runs beside the page, which therefore loses no sound however busy it is. */
const listener = `registerProcessor('voice', class extends AudioWorkletProcessor {
  process([[samples]]) { if (samples) this.port.postMessage(samples.slice()); return true; }
})`;

/** A voice note, from the tap until it is stopped: the microphone is never on any longer, even if it is allowed only afterwards. */
export class Recording {
  /** False when the microphone is refused, or the recording was stopped before. */
  readonly started: Promise<boolean>;
  // Made in the tap itself: later the browser would keep the sound off.
  private readonly context = new AudioContext({ sampleRate: rate });
  private readonly parts: Float32Array[] = [];
  private microphone: Capture | null = null;
  private stream: MediaStream | null = null;
  private gone = false;
  private made?: File;

  constructor(allowed: () => Promise<boolean>) {
    this.started = this.start(allowed)
      .catch(() => false)
      .then((started) => {
        if (!started) this.stop();
        return started;
      });
  }

  /** Nothing is heard any more: a call, or the phone itself, may have taken the microphone. */
  get isOver(): boolean {
    return !this.stream?.active;
  }

  stop(): void {
    this.gone = true;
    this.microphone?.stop();
    if (this.context.state !== 'closed') void this.context.close();
  }

  /** What was said until it was stopped, as a WAV file. */
  file(): File {
    return (this.made ??= new File([wav(this.parts, this.context.sampleRate)], '.wav', { type: 'audio/wav' }));
  }

  private async start(allowed: () => Promise<boolean>): Promise<boolean> {
    if (!(await allowed()) || this.gone) return false;
    this.microphone = new Capture('audio');
    const module = URL.createObjectURL(new Blob([listener], { type: 'text/javascript' }));
    const [stream] = await Promise.all([this.microphone.stream, this.context.audioWorklet.addModule(module)]);
    URL.revokeObjectURL(module);
    if (!stream || this.gone) return false;
    this.stream = stream;
    const node = new AudioWorkletNode(this.context, 'voice', { numberOfOutputs: 0, channelCount: 1, channelCountMode: 'explicit' });
    node.port.onmessage = ({ data }: MessageEvent<Float32Array>) => this.parts.push(data);
    this.context.createMediaStreamSource(stream).connect(node);
    return true;
  }
}

/** Records voice notes. */
@Service()
export class VoiceRecorder {
  private readonly platform = inject(PhonePlatform);

  record(): Recording {
    // A browser asks by itself.
    return new Recording(
      async () =>
        this.platform.kind !== 'phone' || (await VantuPhone.requestPermissions({ permissions: ['microphone'] })).microphone === 'granted',
    );
  }
}

/** One channel of 16 bits. */
export function wav(parts: readonly Float32Array[], sampleRate: number): Blob {
  const samples = parts.reduce((sum, { length }) => sum + length, 0);
  const file = new DataView(new ArrayBuffer(44 + samples * 2));
  const text = (at: number, letters: string) => [...letters].forEach((letter, index) => file.setUint8(at + index, letter.charCodeAt(0)));
  text(0, 'RIFF');
  file.setUint32(4, 36 + samples * 2, true);
  text(8, 'WAVEfmt ');
  file.setUint32(16, 16, true);
  file.setUint16(20, 1, true);
  file.setUint16(22, 1, true);
  file.setUint32(24, sampleRate, true);
  file.setUint32(28, sampleRate * 2, true);
  file.setUint16(32, 2, true);
  file.setUint16(34, 16, true);
  text(36, 'data');
  file.setUint32(40, samples * 2, true);
  let at = 44;
  for (const part of parts) {
    for (const sample of part) {
      file.setInt16(at, Math.max(-1, Math.min(1, sample)) * 0x7fff, true);
      at += 2;
    }
  }
  return new Blob([file.buffer], { type: 'audio/wav' });
}
