/*
 * Both public methods run through `get`, which takes a picture from the phone's plug-in or from
 * the simulated phone and hands it to `jpeg`, the one place where it becomes text.
 */
import { inject, Service } from '@angular/core';
import { jpeg } from './file-input';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** Pictures as base64 JPEG without a prefix; null when the person cancelled or refused. */
@Service()
export class Photos {
  private readonly platform = inject(PhonePlatform);

  fromGallery(quality = 90): Promise<string | null> {
    return this.get(quality, false);
  }

  take(quality = 90): Promise<string | null> {
    return this.get(quality, true);
  }

  private async get(quality: number, camera: boolean): Promise<string | null> {
    const picture = this.platform.kind === 'phone' ? await fromPhone(quality, camera) : await (await simulation())?.picture(camera);
    return picture ? jpeg(picture, quality) : null;
  }
}

/**
 * Cancelling, refusing and a failing plug-in all end in an undefined path, and so in null rather
 * than a rejection.
 */
async function fromPhone(quality: number, camera: boolean): Promise<Blob | null> {
  const { Camera, MediaTypeSelection } = await import('@capacitor/camera');
  const path = await (
    camera
      ? Camera.takePhoto({ quality }).then((photo) => photo.webPath)
      : Camera.chooseFromGallery({ mediaType: MediaTypeSelection.Photo, limit: 1 }).then(({ results }) => results[0]?.webPath)
  ).catch(() => undefined);
  // Reading the file stands outside the catch above, so a failure here does reject.
  return path ? (await fetch(path)).blob() : null;
}
