/*
 * Translates the app's four kinds of chart into settings and data for Chart.js. `settingsOf` gives
 * a chart its type, axes, legend and reaction to touch, but no data; `drawn` gives the labels and
 * datasets, which the caller puts in afterwards and can replace. `look` adds the colours to each
 * dataset. Colours are read from the theme at the moment of the call, so a chart that is already
 * drawn keeps its old ones until it gets new data.
 */
import {
  ArcElement,
  BarController,
  BarElement,
  CategoryScale,
  Chart,
  type ChartConfiguration,
  DoughnutController,
  Filler,
  Legend,
  LinearScale,
  LineController,
  LineElement,
  PointElement,
  Tooltip,
  type TooltipModel,
} from 'chart.js';
import type { ChartData } from './statistics';

// Chart.js draws with registered parts alone, and importing them isn't enough. A new kind of chart
// needs its controller, elements and scales in this list; `Filler` is what makes `fill: true` of
// the area work.
Chart.register(
  ArcElement,
  BarController,
  BarElement,
  CategoryScale,
  DoughnutController,
  Filler,
  Legend,
  LinearScale,
  LineController,
  LineElement,
  PointElement,
  Tooltip,
);

export type ChartKind = 'bars' | 'area' | 'donut' | 'lines';
type Type = 'bar' | 'line' | 'doughnut';
/**
 * A null stands for a label without a count and leaves a gap in a line, whereas 0 would draw a
 * point on the axis.
 */
type Settings = ChartConfiguration<Type, (number | null)[], string>;
export type DrawnChart = Chart<Type, (number | null)[], string>;
/** The chart that a finger touches, and where. */
export interface Touch {
  chart: Chart;
  tooltip: TooltipModel<Type>;
}

/** A canvas knows no variables of the theme. */
const colour = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(`--${name}`).trim();
/**
 * Colours of the slices by place. The order must match that of the states for which `appointments`
 * gives its counts, or a slice gets another state's colour.
 */
const states = ['agenda-encours', 'agenda-confirme', 'agenda-effectue', 'agenda-annule', 'agenda-expire'];
const lines = ['vantu-accent', 'agenda-confirme', 'agenda-expire', 'vantu-expire', 'agenda-encours', 'vantu-ink-soft'];

function look(kind: ChartKind, index: number): Partial<Settings['data']['datasets'][number]> {
  const accent = colour('vantu-accent');
  switch (kind) {
    case 'bars':
      return { backgroundColor: accent, hoverBackgroundColor: accent, borderRadius: 5, categoryPercentage: 1, barPercentage: 0.5 };
    case 'area':
      // The fill is the accent with two hex digits of alpha added: 26 is 38 of 255, about 15 per
      // cent. That needs the theme to give the accent as a six-digit hex colour.
      return {
        borderColor: accent,
        backgroundColor: `${accent}26`,
        pointBackgroundColor: accent,
        fill: true,
        cubicInterpolationMode: 'monotone',
        borderWidth: 3,
        borderCapStyle: 'round',
        borderJoinStyle: 'round',
      };
    case 'donut':
      // A donut has one dataset, so its colours are a list with one entry for each slice.
      return { backgroundColor: states.map(colour), borderWidth: 2 };
    case 'lines': {
      // Colours repeat after the sixth series: index 6 gives 6 % 6 = 0, the accent again.
      const own = colour(lines[index % lines.length] ?? '');
      return { borderColor: own, backgroundColor: own, borderWidth: 3 };
    }
  }
}

/** The data as the library takes it. */
export function drawn(kind: ChartKind, { labels, series }: ChartData): Settings['data'] {
  // The arrays are copied because `ChartData` is read-only, while Chart.js watches and may change
  // the arrays it is given.
  return {
    labels: [...labels],
    datasets: series.map(({ name, values }, index) => ({
      label: name,
      data: [...values],
      ...look(kind, index),
    })) as Settings['data']['datasets'],
  };
}

/** An empty chart of this kind. `touch` hears of the touched point instead of the library's own tooltip, which activity keeps. */
export function settingsOf(kind: ChartKind, touch: (at: Touch) => void): Settings {
  const round = kind === 'donut';
  const { fontFamily: family, fontSize } = getComputedStyle(document.body);
  // The computed size is a text such as "16px"; `parseFloat` takes the 16, and the chart's text
  // becomes 12.8 pixels.
  const text = { color: colour('vantu-ink-soft'), font: { family, size: parseFloat(fontSize) * 0.8 } };
  // In a donut the finger must be on a slice. Elsewhere "index" without `intersect` picks the
  // nearest label, so a touch anywhere above a month will do. `precision: 0` keeps fractions off
  // the axis, since the values are counts.
  return {
    type: kind === 'bars' ? 'bar' : round ? 'doughnut' : 'line',
    data: { labels: [], datasets: [] },
    options: {
      maintainAspectRatio: false,
      animation: matchMedia('(prefers-reduced-motion: reduce)').matches ? false : undefined,
      // All but "mouseout", which follows a tap at once and would take away what the tap has shown.
      events: ['mousemove', 'click', 'touchstart', 'touchmove'],
      interaction: { mode: round ? 'nearest' : 'index', intersect: round },
      ...(round
        ? { cutout: '68%' }
        : {
            scales: {
              x: { grid: { display: false }, ticks: text },
              y: {
                beginAtZero: true,
                border: { display: false, dash: [4, 4] },
                grid: { color: colour('vantu-line') },
                ticks: { ...text, precision: 0 },
              },
            },
          }),
      plugins: {
        legend: { display: round || kind === 'lines', position: 'bottom', labels: { ...text, usePointStyle: true, padding: 16 } },
        tooltip: kind === 'lines' ? {} : { enabled: false, external: touch },
      },
    },
  } as Settings;
}
