import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** Reads QR codes with the camera. */
@Service()
export class QrScanner {
  private readonly platform = inject(PhonePlatform);

  /** The text of the code: "" when the person gave up, null when the camera may not be used or failed. */
  async scan(prompt: string): Promise<string | null> {
    if (this.platform.kind === 'simulated') return (await simulation())?.scanCode(prompt) ?? null;
    try {
      const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import('@capacitor/barcode-scanner');
      const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
        hint: CapacitorBarcodeScannerTypeHint.QR_CODE,
        scanInstructions: prompt,
      });
      return ScanResult;
    } catch (error) {
      // The plug-in calls it an error, too, when the person gives up.
      if (/cancelled/i.test(String(error))) return '';
      console.warn(error);
      return null;
    }
  }
}
