import { storeFile } from '../world/files.ts';
import { type Endpoint, Refusal } from './call.ts';

/** Practice photos belong to the signed-in doctor; the other folders take files from anyone signed in. */
const folders = ['offices', 'telemed', 'telemed_chat', 'telemed_chat/wav'];

/** Keeps a file, and answers with the name under which the web host then serves it. */
export const uploadFile: Endpoint = (call) => {
  const { world, form } = call;
  const { login } = call.session();
  const folder = form.text('folder');
  if (!folders.includes(folder)) throw new Refusal(403, `No folder «${folder}»`);
  if (folder === 'offices') call.doctor('id_doctor');
  const file = form.upload('file');
  return file ? [storeFile(world, folder, file.extension, file.bytes, login).name] : { response: 'no_file' };
};
