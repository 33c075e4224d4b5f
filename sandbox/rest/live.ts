/*
 * Lists videos by doctor and by words in the title. An `id_doctor` of 0 and an empty keyword
 * filter nothing; without a `page` field the whole result goes out.
 */
import { matches, pageOf } from '../world/search.ts';
import type { Endpoint } from './call.ts';

/** Doctors' videos. */
export const live: Endpoint = ({ world, form }) => {
  const doctor = form.id('id_doctor');
  const keyword = form.text('keyword');
  const found = world.videos.where((video) => (!doctor || video.doctor === doctor) && (!keyword || matches(keyword, video.title)));
  return (form.has('page') ? pageOf(found, form.page()) : found).map((video) => ({
    id: String(video.id),
    id_doctor: String(video.doctor),
    title: video.title,
    link_yt: video.link,
  }));
};
