import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { FirstDrawing } from './first-drawing.service';
import { personal } from './personal';
import { RemoteConfigService } from './remote-config.service';

const clientKey = 'ga:clientId';

/** One installation keeps one id, whoever uses it. */
function clientId(): string {
  const id = localStorage.getItem(clientKey) ?? crypto.randomUUID();
  localStorage.setItem(clientKey, id);
  return id;
}

/** Tells two outside trackers what is used: pages for everybody, events for the doctor's screens when they are switched on. */
@Service()
export class AnalyticsService {
  private readonly config = inject(RemoteConfigService).getCurrentAppRemoteConfigStatus();
  private readonly firstDrawing = inject(FirstDrawing);
  private readonly source = this.config.segment_enabled === true ? this.config.segment_sourceId : undefined;
  private measurementId: string | null = null;
  private readonly userId = personal<string | undefined>(() => undefined);

  startTrackerWithId(measurementId: string): void {
    this.measurementId = measurementId;
  }

  trackView(page: string, title: string): void {
    if (!this.measurementId) return;
    const view = new URLSearchParams({ v: '2', tid: this.measurementId, cid: clientId(), en: 'page_view', dp: page, dt: title });
    this.hit(`${environment.pageViews.collector}?${view}`);
  }

  trackViewSegment(): void {
    this.event('page', {});
  }

  trackEventSegment(event: string, properties: Record<string, unknown>): void {
    this.event('track', { event, properties });
  }

  identifySegment(userId: string, traits: Record<string, unknown>): void {
    this.userId.set(userId);
    this.event('identify', { traits });
  }

  private event(type: string, content: Record<string, unknown>): void {
    if (!this.source) return;
    this.hit(
      `${environment.events.collector}/${type}`,
      JSON.stringify({ writeKey: this.source, anonymousId: clientId(), userId: this.userId(), ...content }),
    );
  }

  /** Sent in the background, also while the page is being left; nobody waits for it. */
  private hit(address: string, body?: string): void {
    void this.firstDrawing.done.then(() => fetch(address, { method: 'POST', body, keepalive: true })).catch(() => undefined);
  }
}
