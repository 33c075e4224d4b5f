export interface WheelSegment {
  /** "image" or "string"; anything else shows nothing, and counts all the same. */
  type: string;
  value: string;
  win: boolean;
  resultText: string;
  wheelImageSize?: number;
  wheelImageOffsetX?: number;
  wheelImageOffsetY?: number;
}

/** What a wheel looks like and how it turns. Sizes are in the units of its drawing. */
export interface WheelDefinition {
  svgWidth: number;
  svgHeight: number;
  centerX: number;
  centerY: number;
  /** The diameter. */
  wheelSize: number;
  wheelStrokeColor: string;
  wheelStrokeWidth: number;
  colorArray: string[];
  segmentStrokeColor: string;
  segmentStrokeWidth: number;
  /** Clockwise from the pin. */
  segmentValuesArray: WheelSegment[];
  wheelTextColor: string;
  wheelTextOffsetY: number;
  wheelTextSize: string;
  hasShadows?: boolean;
  /** Turns only by `start`; otherwise it is dragged and thrown. */
  clickToSpin?: boolean;
  /** Landings in one game; -1: no limit. */
  numSpins: number;
  /** Fixed landings, counted from 1, instead of random ones. */
  spinDestinationArray: number[];
  /** Seconds of a thrown turn, at least. */
  minSpinDuration: number;
  invalidSpinText: string;
  hasSound?: boolean;
  gameId: string;
}

/** What speaks against drawing this wheel; empty when nothing does. */
export function setUpError({ segmentValuesArray: { length }, spinDestinationArray }: WheelDefinition): string {
  if (length <= 1) return 'Not enough segments. Please add more entries to segmentValuesArray';
  return spinDestinationArray.every((place) => place >= 1 && place <= length)
    ? ''
    : 'Invalid destination set - please ensure the destination in spinDestinationArray is greater than 0 and less than or equal to the number of segments';
}

/** The wedge of the segment under the pin; the others are the same, turned. */
export function wedge({ centerX, centerY, wheelSize }: WheelDefinition, step: number): string {
  const [radius, half] = [wheelSize / 2, (step / 2) * (Math.PI / 180)];
  const [x, y] = [Math.sin(half) * radius, Math.cos(half) * radius];
  return `M${centerX} ${centerY}L${centerX - x} ${centerY - y}A${radius} ${radius} 0 0 1 ${centerX + x} ${centerY - y}Z`;
}

/** One colour for each segment; a list that is too short begins anew. */
export function fills(colors: readonly string[], count: number): string[] {
  let next = 0;
  return Array.from({ length: count }, (_, index) => colors[index] || (colors[next++ % colors.length] ?? '#fff'));
}

/** Where the wheel stops, counted in whole turns since it was drawn: three more for each unit of `turns`. */
export function endRotation(segment: number, step: number, turns: number): number {
  return -segment * step - 1080 * turns;
}

/** The segment under the pin at this rotation. */
export function landingSegment(rotation: number, count: number): number {
  const turned = Math.round(rotation % 360);
  const angle = turned > 0 ? 360 - turned : -turned;
  return Math.round(angle / (360 / count)) % count;
}

/** Runs past the end by a little and comes back. */
export function backOut(progress: number, overshoot = 0.2): number {
  const left = progress - 1;
  return left * left * ((overshoot + 1) * left + overshoot) + 1;
}
