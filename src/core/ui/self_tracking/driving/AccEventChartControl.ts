import { Log } from '#core/debug/Log';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Physics } from '#core/math/Physics';
import { Strings } from '#core/resources/Strings';
import { AxisTypes } from '#core/self_tracking/AxisTypes';
import { listThresholds } from '#core/self_tracking/thresholds';
import type { IAccEvent } from '#core/self_tracking/v2/AccEvent';
import type { IAccEventCollector } from '#core/self_tracking/v2/AccEventCollector';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { inNextTurn } from '#core/ui/common/more/inNextTurn';
import type { Notice } from '#core/ui/common/Notice';
import type { ChartPoint, EventChart } from './EventChart';

const loadChart = () => import('./EventChart');

const SETTERS = AxisTypes.ALL.map((direction) => `setG_${direction}` as const);

/** Shows what a collector has judged, and its thresholds. */
export class AccEventChartControl extends BaseUIControl {
  static {
    Classes.createClass(AccEventChartControl, 'core.ui.self_tracking.driving.AccEventChartControl');
  }

  private m_accEventCollector?: IAccEventCollector;
  private m_chart?: EventChart;
  private m_isLoading = false;
  /** It begins to come in the moment before the page is seen. */
  private m_module?: ReturnType<typeof loadChart>;

  override onCreated(): void {
    super.onCreated();
    this.m_module = loadChart();
    // Whoever starts hears of it.
    this.m_module.catch(() => undefined);
    this.findNotice()
      .ui('retryButton')!
      .on('vclick', () => this.start());
  }

  /** Fetches what draws the chart. Where that fails, the next call tries again. */
  start(): void {
    if (this.m_chart) this.bind();
    if (this.m_chart || this.m_isLoading) return;
    this.m_isLoading = true;
    this.findNotice().setVisible(false);
    (this.m_module ?? loadChart())
      .then(async ({ EventChart }) => {
        await inNextTurn(this);
        const [container] = this.jq('chartContainer');
        this.m_chart = new EventChart(container, Strings.get(container.dataset.textId!));
        await inNextTurn(this);
        this.bind();
      })
      .catch((error) => {
        Log.warn(`No chart: ${error.message}`, this.shortClassName);
        this.findNotice().tell([]);
      })
      .finally(() => {
        this.m_isLoading = false;
        this.m_module = undefined;
      });
  }

  stop(): void {
    this.unbind();
    this.m_chart?.destroy();
    this.m_chart = undefined;
  }

  override remove(): void {
    this.stop();
    super.remove();
  }

  getAccEventCollector(): IAccEventCollector | undefined {
    return this.m_accEventCollector;
  }

  setAccEventCollector(collector: IAccEventCollector): void {
    if (collector === this.m_accEventCollector) return;
    this.unbind();
    this.m_accEventCollector = collector;
    this.bind();
  }

  private findNotice(): Notice {
    return this.ui<Notice>('notice')!;
  }

  private bind(): void {
    const collector = this.m_accEventCollector;
    if (!this.m_chart || !collector) return;
    collector.addHandledEventCB(this.draw);
    for (const setter of SETTERS) WatchHelper.addWatch(setter, collector.getEventProps(), this.draw);
    this.draw();
  }

  private unbind(): void {
    const collector = this.m_accEventCollector;
    if (!this.m_chart || !collector) return;
    collector.removeHandledEventCB(this.draw);
    for (const setter of SETTERS) WatchHelper.removeWatch(setter, collector.getEventProps(), this.draw);
  }

  private readonly draw = (): void => {
    const collector = this.m_accEventCollector!;
    const points = collector.getHandledEvents().toArray().map(toPoint);
    this.m_chart!.draw(points, listThresholds(collector.getEventProps()));
  };
}

function toPoint(event: IAccEvent): ChartPoint {
  const { x, y, z } = event.getAvgValues()!;
  const toG = (value: number) => value / Physics.GRAVITY_ACC;
  return { time: event.getTimestamp(), x: toG(x), y: toG(y), z: toG(z) };
}

export type IAccEventChartControl = AccEventChartControl;
