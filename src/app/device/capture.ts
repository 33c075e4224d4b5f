import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { VantuPhone } from './vantu-phone';

/** The rights to use camera and microphone, always both. */
@Service()
export class CaptureRights {
  private readonly platform = inject(PhonePlatform);

  async granted(): Promise<boolean> {
    if (this.platform.kind === 'phone') {
      const { camera, microphone } = await VantuPhone.checkPermissions();
      return camera === 'granted' && microphone === 'granted';
    }
    const states = await Promise.all(
      (['camera', 'microphone'] as const).map((name) => navigator.permissions.query({ name }).catch(() => null)),
    );
    return states.every((right) => right?.state === 'granted');
  }

  async request(): Promise<boolean> {
    if (this.platform.kind === 'phone') {
      const { camera, microphone } = await VantuPhone.requestPermissions({ permissions: ['camera', 'microphone'] });
      return camera === 'granted' && microphone === 'granted';
    }
    try {
      end(await navigator.mediaDevices.getUserMedia({ audio: true, video: true }));
      return true;
    } catch (error) {
      // A computer without a camera has refused nothing.
      return (error as Error).name !== 'NotAllowedError';
    }
  }
}

/** All that is on or on its way. */
const captures = new Set<Capture>();

/** Turns camera and microphone off: the screen is left, or a call needs them. */
export function stopCaptures(): void {
  for (const capture of captures) capture.stop();
}

/** A camera or a microphone that is on until it is let go, also when it is allowed only afterwards. */
export class Capture {
  /** Null when the device is refused, or comes too late. */
  readonly stream: Promise<MediaStream | null>;
  private gone = false;

  constructor(device: 'video' | 'audio') {
    captures.add(this);
    this.stream = this.open(device).catch(() => null);
  }

  stop(): void {
    this.gone = true;
    captures.delete(this);
    void this.stream.then((stream) => stream && end(stream));
  }

  private async open(device: 'video' | 'audio'): Promise<MediaStream | null> {
    const stream = await navigator.mediaDevices.getUserMedia({ [device]: true });
    if (!this.gone) return stream;
    end(stream);
    return null;
  }
}

function end(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}

/** Listens with the microphone and tells at every frame how loud it is, from 0 to 255. */
export class SoundLevel {
  private readonly microphone = new Capture('audio');
  private readonly context = new AudioContext();
  private frame = 0;

  constructor(tell: (level: number) => void) {
    const analyser = new AnalyserNode(this.context, { fftSize: 1024, smoothingTimeConstant: 0.8 });
    const values = new Uint8Array(analyser.frequencyBinCount);
    const measure = (stream: MediaStream) => {
      if (!stream.active) return;
      analyser.getByteFrequencyData(values);
      tell(values.reduce((sum, value) => sum + value, 0) / values.length);
      this.frame = requestAnimationFrame(() => measure(stream));
    };
    void this.microphone.stream.then((stream) => {
      if (!stream || this.context.state === 'closed') return;
      this.context.createMediaStreamSource(stream).connect(analyser);
      measure(stream);
    });
  }

  stop(): void {
    cancelAnimationFrame(this.frame);
    this.microphone.stop();
    void this.context.close();
  }
}
