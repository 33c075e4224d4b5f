/*
 * Checks that a video's id ends at "&" or "#", and is empty without "=".
 */
import { extratId } from './videos.service';

it.each([
  ['https://videos.example/watch?v=ID', 'ID'],
  ['https://videos.example/watch?v=ID&t=10', 'ID'],
  ['https://videos.example/watch?v=ID#t=10', 'ID'],
  ['https://videos.example/ID', ''],
])('the video of %s', (link, id) => {
  expect(extratId(link)).toBe(id);
});
