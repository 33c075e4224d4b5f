import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';

/** The strip with clock and battery. */
@Service()
export class StatusBar {
  private readonly platform = inject(PhonePlatform);

  /** `dark`: dark clock and signs; by default as the colour needs it. */
  async background(color: string, dark = isLight(color)): Promise<void> {
    document.querySelector('meta[name="theme-color"]')?.setAttribute('content', color);
    if (this.platform.kind !== 'phone') return;
    const { StatusBar: bar, Style } = await import('@capacitor/status-bar');
    await bar.setStyle({ style: dark ? Style.Light : Style.Dark });
    // From Android 15 on the page itself lies under the bar, and this does nothing.
    await bar.setBackgroundColor({ color });
  }
}

function isLight(color: string): boolean {
  const [red = 255, green = 255, blue = 255] = (color.match(/[\da-f]{2}/gi) ?? []).map((part) => parseInt(part, 16));
  return red * 0.299 + green * 0.587 + blue * 0.114 > 150;
}
