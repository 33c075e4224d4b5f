import { encode } from 'uqr';

/** A drawn QR code: its dark squares as one path, in a picture of this many squares each way. */
export interface QrPicture {
  size: number;
  path: string;
}

/** So much of it is said twice that a photo may cover its middle. */
export function qrPicture(text: string): QrPicture {
  const { data, size } = encode(text, { ecc: 'H', border: 2 });
  const path = data.flatMap((row, y) => row.flatMap((dark, x) => (dark ? [`M${x} ${y}h1v1h-1z`] : []))).join('');
  return { size, path };
}
