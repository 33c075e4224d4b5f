import { chooseFile } from '../file-input';

/** A picture of the person's files stands for one of the gallery or the camera. */
export const picture = (camera: boolean) => chooseFile('image/*', camera);

export async function share(content: { title?: string; text?: string; url?: string }): Promise<'shared' | 'copied' | 'cancelled' | 'unavailable'> {
  if ('share' in navigator && navigator.canShare(content)) {
    try {
      await navigator.share(content);
      return 'shared';
    } catch (error) {
      if ((error as Error).name === 'AbortError') return 'cancelled';
    }
  }
  try {
    await navigator.clipboard.writeText(content.url ?? content.text ?? content.title ?? '');
    return 'copied';
  } catch {
    return 'unavailable';
  }
}
