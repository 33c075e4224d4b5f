/** A repeatable number from 0 to 1 for a street of the drawn map. */
function chance(seed: number): number {
  const value = Math.sin(seed * 127.1 + 311.7) * 43758.5453;
  return value - Math.floor(value);
}

/** A drawn map tile: streets run on from one tile to the next, because each depends on its own row or column alone. */
export function mapTile(z: number, x: number, y: number): string {
  const streets = (line: number, along: 'x' | 'y'): string =>
    [0, 1, 2]
      .map((nth) => {
        const at = Math.round(20 + nth * 80 + chance(line * 3 + nth + z * 1009) * 50);
        const width = nth === 0 && line % 3 === 0 ? 13 : 6;
        const [color, path] = [width > 6 ? '#fbe3a4' : '#ffffff', along === 'x' ? `M${at} 0V256` : `M0 ${at}H256`];
        return `<path d="${path}" stroke="${color}" stroke-width="${width}"/>`;
      })
      .join('');
  const seed = x * 7919 + y * 104729;
  const park =
    chance(seed) > 0.7
      ? `<rect x="${40 + chance(seed + 1) * 90}" y="${40 + chance(seed + 2) * 90}" width="80" height="70" rx="12" fill="#cfe8c9"/>`
      : '';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256"><rect width="256" height="256" fill="#eef1ee"/>${park}${streets(x, 'x')}${streets(y, 'y')}</svg>`;
}
