import uPlot from 'uplot';
import { HVMath } from '#core/math/HVMath';
import type { Point3D } from '#core/self_tracking/sensors/ISensor';
import { now } from '#platform/clock';
import './eventChart.css';

/** A moment, in milliseconds since 1970, with the acceleration along each axis in g. */
export interface ChartPoint extends Point3D {
  time: number;
}

interface Threshold {
  axis: keyof Point3D;
  value: number;
}

const AXES = ['x', 'y', 'z'] as const;
const COLOURS = { x: '#808080', y: '#ffb85d', z: 'lightgreen' };
/** On a light ground two of them are seen by their edges alone. */
const EDGES = { x: '#606060', y: '#a86200', z: '#2f8a3a' };
const LINE = 2;
const LINE_WITH_EDGE = 4;
const HEIGHT = 240;

/** The seconds that a chart shows at least. */
const SPAN = 60;

const formatDate = uPlot.fmtDate('{YYYY}-{MM}-{DD} {HH}:{mm}:{ss}');
const formatTime = uPlot.fmtDate('{HH}:{mm}:{ss}');
const toDate = (seconds: number): Date => new Date(seconds * 1000);

/** Draws how hard the car was driven, with the thresholds of events as lines. */
export class EventChart {
  private readonly m_plot: uPlot;
  private readonly m_tip = document.createElement('div');
  private readonly m_observer: ResizeObserver;
  /** Lays the chart out, which takes a slow phone as long as to make it. */
  private m_begin?: () => void;
  private m_thresholds: readonly Threshold[] = [];
  /** By the numbers of their series. */
  private readonly m_lines: (Path2D | undefined)[] = [];

  constructor(
    private readonly m_host: HTMLElement,
    private readonly m_title: string,
  ) {
    const host = m_host;
    host.role = 'img';
    const style = getComputedStyle(host);
    // A canvas has no "rem". These are the pixels of --text-caption.
    const letters = Math.round(0.75 * Number.parseFloat(getComputedStyle(document.documentElement).fontSize));
    const line = {
      // The user may choose other colours while the chart stands.
      stroke: () => style.color,
      font: `${letters}px ${style.fontFamily}`,
      grid: { stroke: 'rgb(128 128 128 / 20%)' },
    };
    const findLine = uPlot.paths.spline!();
    const toSeries = (axis: keyof Point3D): uPlot.Series => ({
      label: axis,
      stroke: EDGES[axis],
      width: LINE_WITH_EDGE,
      paths: (plot, index, ...span) => {
        const paths = findLine(plot, index, ...span);
        this.m_lines[index] = paths?.stroke as Path2D | undefined;
        return paths;
      },
    });
    const options: uPlot.Options = {
      title: m_title,
      width: host.clientWidth,
      height: HEIGHT,
      // The last time stands below the right end, and half of it beyond.
      padding: [null, 2 * letters, null, null],
      cursor: { drag: { x: false } },
      legend: { live: false, markers: { fill: (_, index) => COLOURS[AXES[index - 1]!] } },
      scales: {
        x: { range: (_, min, max) => getSpan(min, max) },
        y: { range: (_, min, max) => this.getRange(min, max) },
      },
      axes: [
        { ...line, space: 150, values: (_, times) => times.map((time) => formatTime(toDate(time))) },
        { ...line, label: 'G', labelFont: line.font, labelSize: 1.5 * letters, size: 3 * letters + 8 },
      ],
      series: [{}, ...AXES.map(toSeries)],
      hooks: {
        drawAxes: [() => this.drawThresholds()],
        drawSeries: [(_, index) => this.stroke(this.m_lines[index], COLOURS[AXES[index - 1]!], LINE)],
        setCursor: [() => this.showTip()],
      },
    };
    this.m_plot = new uPlot(options, [[], [], [], []], (plot, begin) => {
      this.m_begin = () => {
        host.append(plot.root);
        begin();
        this.m_observer.observe(host);
      };
    });
    this.m_tip.className = 'halvern-Chart-Tip';
    this.m_plot.over.append(this.m_tip);
    this.m_observer = new ResizeObserver(() => {
      if (host.clientWidth) this.m_plot.setSize({ width: host.clientWidth, height: HEIGHT });
    });
  }

  draw(points: readonly ChartPoint[], thresholds: readonly Threshold[]): void {
    this.m_thresholds = thresholds;
    this.m_begin?.();
    this.m_begin = undefined;
    const [x, y, z] = AXES.map((axis) => points.map((point) => point[axis]));
    this.m_plot.setData([points.map(({ time }) => time / 1000), x!, y!, z!]);
    const spans = [x!, y!, z!].map((values, index) => `${AXES[index]}: ${describeSpan(values)}`);
    this.m_host.ariaLabel = [this.m_title, ...(points.length ? spans : [])].join(', ');
  }

  destroy(): void {
    this.m_observer.disconnect();
    this.m_plot.destroy();
  }

  /** The points and all thresholds, with a little room around them. */
  private getRange(min: number | null, max: number | null): [number, number] {
    const values = [min ?? 0, max ?? 0, ...this.m_thresholds.map(({ value }) => value)];
    const [low, high] = [Math.min(...values), Math.max(...values)];
    const room = (high - low || 1) / 10;
    return [low - room, high + room];
  }

  private drawThresholds(): void {
    const { left, width: length } = this.m_plot.bbox;
    const draw = (value: number, colour: string, width: number) => {
      const y = Math.round(this.m_plot.valToPos(value, 'y', true));
      this.stroke(new Path2D(`M${left} ${y}h${length}`), colour, width);
    };
    draw(0, COLOURS.x, 1);
    for (const { axis, value } of this.m_thresholds) {
      draw(value, EDGES[axis], LINE_WITH_EDGE);
      draw(value, COLOURS[axis], LINE);
    }
  }

  private stroke(line: Path2D | undefined, colour: string, width: number): void {
    const { ctx } = this.m_plot;
    if (!line) return;
    ctx.save();
    ctx.strokeStyle = colour;
    ctx.lineWidth = width * uPlot.pxRatio;
    ctx.stroke(line);
    ctx.restore();
  }

  /** At the point that is nearest to the finger: its axis, time and value. */
  private showTip(): void {
    const { cursor, data } = this.m_plot;
    const time = data[0][cursor.idx ?? -1];
    this.m_tip.hidden = time === undefined;
    if (time === undefined) return;
    const points = AXES.map((axis, index) => {
      const value = data[index + 1][cursor.idx!]!;
      return { axis, value, top: this.m_plot.valToPos(value, 'y') };
    });
    const getDistance = ({ top }: { top: number }) => Math.abs(top - cursor.top!);
    const nearest = points.reduce((best, one) => (getDistance(one) < getDistance(best) ? one : best));
    const name = document.createElement('b');
    name.textContent = nearest.axis;
    this.m_tip.replaceChildren(
      name,
      `\n${formatDate(toDate(time))}\n${HVMath.round(nearest.value, 2).toFixed(2)}`,
    );
    this.m_tip.style.top = `${nearest.top}px`;
    // At either end it stays within the chart.
    const left = Math.max(this.m_plot.valToPos(time, 'x') - this.m_tip.offsetWidth / 2, 0);
    this.m_tip.style.left = `${Math.min(left, this.m_plot.over.clientWidth - this.m_tip.offsetWidth)}px`;
  }
}

function getSpan(min: number | null, max: number | null): [number, number] {
  const end = max ?? now() / 1000;
  return [Math.min(min ?? end, end - SPAN), end];
}

/** The lowest and the highest value of a line, for who does not see it. */
const describeSpan = (values: readonly number[]): string =>
  [Math.min(...values), Math.max(...values)].map((value) => `${HVMath.round(value, 2)} G`).join(' – ');
