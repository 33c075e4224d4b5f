import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { listOf, recordOf } from '../core/form';
import { RemoteConfigService } from '../core/remote-config.service';
import { Requests } from '../core/requests.service';
import { PageBrowser } from '../device/page-browser';
import type { VideoItem, VideoRecord } from '../records/video';

interface VideoEntry {
  snippet?: { title?: string; thumbnails?: { high?: { url?: string } } };
}

/** The id in a video's link: what follows the first "=", up to the next parameter. */
export function extratId(link: string): string {
  return /=([^=&#]*)/.exec(link)?.[1] ?? '';
}

/** Videos on the video-sharing service. */
@Service()
export class Videos {
  private readonly pages = inject(PageBrowser);
  private readonly requests = inject(Requests);
  private readonly key = inject(RemoteConfigService).getCurrentAppRemoteConfigStatus().youtube_key;

  /** The title and the picture of a video; null when the service doesn't know it. */
  async getVideo(id: string): Promise<{ title: string; img: string } | null> {
    const reply = await this.requests
      .getExt(`${environment.videoApi}videos`, { part: 'snippet,id', id, key: this.key ?? '' })
      .catch(() => null);
    const snippet = listOf<VideoEntry>(recordOf<{ items?: unknown }>(reply)?.items)[0]?.snippet;
    return snippet ? { title: snippet.title ?? '', img: snippet.thumbnails?.high?.url ?? '' } : null;
  }

  /** A doctor's video with its title and picture; null when it has no usable link. */
  async item(data: VideoRecord): Promise<VideoItem | null> {
    const id = extratId(data.link_yt ?? '');
    const found = id ? await this.getVideo(id) : null;
    return found && { id, data, ...found };
  }

  /** A page of videos with their titles and pictures; null stands for each that can't be shown. */
  items(reply: unknown): Promise<(VideoItem | null)[]> {
    return Promise.all(listOf<VideoRecord>(reply).map((record) => this.item(record)));
  }

  /** Plays a video in the phone's own player. */
  startVideo(id: string): void {
    this.pages.openOutside(environment.videoPage + encodeURIComponent(id));
  }
}
