/*
 * Draws a still Leaflet map with one pin as soon as both coordinates are there, and draws it again
 * when they change. Leaflet is loaded on demand, so a drawing can come due after the coordinates
 * have changed or the component has gone; the effect's clean-up cancels it.
 */
import { Component, DestroyRef, effect, ElementRef, inject, input, ViewEncapsulation } from '@angular/core';
import type { Map as LeafletMap } from 'leaflet';
import { environment } from '../../environments/environment';

const pin = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 25 41"><path d="M12.500 0A12.500 12.500 0 0 0 0 12.500C0 22 12.500 41 12.500 41S25 22 25 12.500A12.500 12.500 0 0 0 12.500 0Z" fill="#0074ab"/><circle cx="12.500" cy="12.500" r="5" fill="#fff"/></svg>`;

/** The practice on a map. Its library comes with it. */
@Component({
  selector: 'app-practice-map',
  template: '',
  styleUrl: './practice-map.component.css',
  encapsulation: ViewEncapsulation.None,
  host: { role: 'img', '[attr.aria-label]': 'label()' },
})
export class PracticeMapComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly lat = input<number | null>();
  readonly lng = input<number | null>();
  readonly label = input('');
  private map: LeafletMap | null = null;

  constructor() {
    effect((whenOver) => {
      // Both are read before the import, since an effect only tracks signals that are read while
      // it runs. A coordinate of 0 is valid, hence the checks for null below.
      const [lat, lng] = [this.lat(), this.lng()];
      let over = false;
      whenOver(() => (over = true));
      if (lat != null && lng != null) void import('leaflet').then(({ default: leaflet }) => !over && this.draw(leaflet, [lat, lng]));
    });
    inject(DestroyRef).onDestroy(() => this.map?.remove());
  }

  private draw({ Browser, map, tileLayer, marker, divIcon }: typeof import('leaflet'), place: [number, number]): void {
    // Leaflet refuses to set up a second map on an element that still holds one.
    this.map?.remove();
    // A finger or a wheel on the map scrolls the page. An animated zoom would go on after the map has gone, and fail.
    this.map = map(this.element, {
      zoomControl: false,
      attributionControl: false,
      zoomAnimation: false,
      dragging: !Browser.mobile,
      scrollWheelZoom: false,
      keyboard: false,
    }).setView(place, 16);
    this.element.style.touchAction = 'pan-y';
    tileLayer(environment.mapTiles).addTo(this.map);
    // The anchor puts the pin's tip, at the middle of its lower edge, on the place.
    marker(place, {
      icon: divIcon({ html: pin, className: 'practice-pin', iconSize: [25, 41], iconAnchor: [13, 41] }),
      interactive: false,
      keyboard: false,
    }).addTo(this.map);
  }
}
