/** A doctor's video as the server lists it. */
export interface VideoRecord {
  link_yt: string | null;
}

/** A doctor's video with what the video-sharing service tells of it. */
export interface VideoItem {
  id: string;
  data: VideoRecord;
  img: string;
  title: string;
}
