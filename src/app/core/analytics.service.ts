import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { FirstDrawing } from './first-drawing.service';
import { RemoteConfigService } from './remote-config.service';
import { Session } from './session.service';

const clientKey = 'ga:clientId';

/** Tells two outside trackers what is used: pages for everybody, events for the doctor's screens when they are switched on. */
@Service()
export class AnalyticsService {
  private readonly config = inject(RemoteConfigService).getCurrentAppRemoteConfigStatus();
  private readonly firstDrawing = inject(FirstDrawing);
  private readonly source = this.config.segment_enabled === true ? this.config.segment_sourceId : undefined;
  private measurementId: string | null = null;
  private clientId = '';
  private userId: string | undefined;

  constructor() {
    inject(Session).ending.subscribe(() => (this.userId = undefined));
  }

  /** Starts the page-view tracker; one installation keeps one client id. */
  startTrackerWithId(measurementId: string): void {
    this.clientId = localStorage.getItem(clientKey) ?? crypto.randomUUID();
    localStorage.setItem(clientKey, this.clientId);
    this.measurementId = measurementId;
  }

  trackView(page: string, title: string): void {
    if (!this.measurementId) return;
    this.hit(environment.pageViews.collector, { v: '2', tid: this.measurementId, cid: this.clientId, en: 'page_view', dp: page, dt: title });
  }

  trackViewSegment(): void {
    this.event('page', {});
  }

  trackEventSegment(event: string, properties: Record<string, unknown>): void {
    this.event('track', { event, properties });
  }

  identifySegment(userId: string, traits: Record<string, unknown>): void {
    this.userId = userId;
    this.event('identify', { traits });
  }

  private event(type: string, content: Record<string, unknown>): void {
    if (!this.source) return;
    this.hit(`${environment.events.collector}/${type}`, { writeKey: this.source, userId: this.userId, ...content });
  }

  /** Sent in the background, also while the page is being left; nobody waits for it. */
  private hit(address: string, content: Record<string, unknown>): void {
    const body = JSON.stringify(content);
    void this.firstDrawing.done.then(() => fetch(address, { method: 'POST', body, keepalive: true })).catch(() => undefined);
  }
}
