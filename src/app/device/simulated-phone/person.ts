import { chooseFile } from '../file-input';

/** A picture of the person's files stands for one of the gallery or the camera. */
export const picture = (camera: boolean) => chooseFile('image/*', camera);

export async function share(content: {
  title?: string;
  text?: string;
  url?: string;
}): Promise<'shared' | 'copied' | 'cancelled' | 'unavailable'> {
  if ('share' in navigator && navigator.canShare(content)) {
    try {
      await navigator.share(content);
      return 'shared';
    } catch (error) {
      if ((error as Error).name === 'AbortError') return 'cancelled';
    }
  }
  return (await copy([content.text ?? content.title, content.url].filter(Boolean).join('\n'))) ? 'copied' : 'unavailable';
}

async function copy(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    // Not allowed, or not over https: the old way still works after a tap.
    const field = Object.assign(document.createElement('textarea'), { value: text });
    (document.querySelector('dialog[open]') ?? document.body).append(field);
    field.select();
    const copied = document.execCommand('copy');
    field.remove();
    return copied;
  }
}
