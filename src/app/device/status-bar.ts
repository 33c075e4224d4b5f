import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';

/** What comes to the top of the screen, or leaves it. */
const changes = ['ionViewDidEnter', 'ionModalDidPresent', 'ionModalDidDismiss', 'conferenceresize'];

/** The strip with clock and battery takes the colour of what lies at the top of the screen, and its signs one that can be read there. */
@Service()
export class StatusBar {
  private readonly platform = inject(PhonePlatform);
  private color = '';

  /** Follows the screen from now on. */
  start(): void {
    this.follow();
    for (const change of changes) document.addEventListener(change, () => this.follow(), true);
  }

  private follow(): void {
    // A page may know only a moment later what it shows.
    for (const wait of [0, 1000]) setTimeout(() => void this.match(), wait);
  }

  private async match(): Promise<void> {
    const color = colorAtTop();
    if (color === this.color) return;
    this.color = color;
    document.querySelector('meta[name="theme-color"]')?.setAttribute('content', color);
    if (this.platform.kind !== 'phone') return;
    const { StatusBar: bar, Style } = await import('@capacitor/status-bar');
    await bar.setStyle({ style: isLight(color) ? Style.Light : Style.Dark });
    // From Android 15 on the page itself lies under the bar, and this does nothing.
    await bar.setBackgroundColor({ color });
  }
}

/** As #rrggbb. What is transparent, such as a panel's backdrop, has none. */
function colorAtTop(): string {
  const colors = document
    .elementsFromPoint(innerWidth / 2, 1)
    .map((element) => getComputedStyle(element))
    .filter(({ opacity }) => opacity === '1')
    .map(({ backgroundColor }) => backgroundColor);
  const [red = 255, green = 255, blue = 255] = (colors.find((color) => color.startsWith('rgb(')) ?? '').match(/\d+/g) ?? [];
  return `#${[red, green, blue].map((part) => Number(part).toString(16).padStart(2, '0')).join('')}`;
}

function isLight(color: string): boolean {
  const [red = 255, green = 255, blue = 255] = (color.match(/[\da-f]{2}/gi) ?? []).map((part) => parseInt(part, 16));
  return red * 0.299 + green * 0.587 + blue * 0.114 > 150;
}
