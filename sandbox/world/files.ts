import { randomBytes } from 'node:crypto';
import type { StoredFile } from './entities.ts';
import { recordsOf } from './fields.ts';
import type { Tables } from './tables.ts';
import type { World } from './world.ts';

const types: Record<string, string> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  webp: 'image/webp',
  gif: 'image/gif',
  pdf: 'application/pdf',
  wav: 'audio/wav',
  mp3: 'audio/mpeg',
  m4a: 'audio/mp4',
  ogg: 'audio/ogg',
  webm: 'audio/webm',
  mp4: 'video/mp4',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
};

/** Keeps bytes under a fresh name that ends as the sent name did. The file's media type, where it is told, counts more than its name. */
export function storeFile(
  world: Tables,
  folder: string,
  extension: string,
  bytes: Uint8Array,
  login: number | null,
  told = '',
): StoredFile {
  const known = extension.toLowerCase() in types ? extension.toLowerCase() : 'bin';
  const name = `${randomBytes(8).toString('hex')}.${known}`;
  return world.files.add({
    folder,
    name,
    type: (Object.values(types).includes(told) ? told : types[known]) ?? 'application/octet-stream',
    bytes,
    login,
  });
}

/** Keeps a file that a form carries as base64 text, with or without its "data:" header. */
export function storeBase64(world: World, folder: string, extension: string, text: string, login: number | null): StoredFile {
  return storeFile(
    world,
    folder,
    extension,
    Buffer.from(text.replace(/^data:[^,]*,/, ''), 'base64'),
    login,
    /^data:([^;,]+)/.exec(text)?.[1],
  );
}

/** Keeps the files of a list as some forms carry it, each with its `type` and its `data` in base64; gives their ids. */
export const storeSent = (world: World, folder: string, sent: unknown, login: number | null): number[] =>
  recordsOf(sent).flatMap(({ type, data }) => (typeof data === 'string' ? [storeBase64(world, folder, String(type), data, login).id] : []));

export const fileUrl = (world: World, file: StoredFile): string => `${world.web}/uploads/${file.folder}/${file.name}`;

/** The addresses of some files, without those that are gone. */
export const fileUrls = (world: World, ids: number[]): string[] =>
  ids.flatMap((id) => {
    const file = world.files.get(id);
    return file ? [fileUrl(world, file)] : [];
  });

/** The addresses of some files as "data:" texts, each of which holds the file itself. */
export const dataAddresses = (world: World, ids: number[]): string[] =>
  ids.flatMap((id) => {
    const file = world.files.get(id);
    return file ? [`data:${file.type};base64,${Buffer.from(file.bytes).toString('base64')}`] : [];
  });
