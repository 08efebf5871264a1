import { fromPromise } from '#core/base/fromPromise';
import { SharedLoad } from '#core/base/SharedLoad';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Physics } from '#core/math/Physics';
import { Strings } from '#core/resources/Strings';
import { AxisTypes } from '#core/self_tracking/AxisTypes';
import { listThresholds } from '#core/self_tracking/thresholds';
import type { IAccEvent } from '#core/self_tracking/v2/AccEvent';
import type { IAccEventCollector } from '#core/self_tracking/v2/AccEventCollector';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { onceDrawn } from '#core/ui/common/more/onceDrawn';
import type { Notice } from '#core/ui/common/Notice';
import type { ChartPoint, EventChart } from './EventChart';

const SETTERS = AxisTypes.ALL.map((direction) => `setG_${direction}` as const);

/** Shows what a collector has judged, and its thresholds. */
export class AccEventChartControl extends BaseUIControl {
  static {
    Classes.createClass(AccEventChartControl, 'core.ui.self_tracking.driving.AccEventChartControl');
  }

  private m_accEventCollector?: IAccEventCollector;
  private m_chart?: EventChart;
  /** What draws it, as soon as that has come. */
  private m_type?: typeof EventChart;
  private readonly m_code = new SharedLoad(() =>
    fromPromise(import('./EventChart')).done((module) => {
      this.m_type = module.EventChart;
    }),
  );

  override onCreated(): void {
    super.onCreated();
    this.m_code.prepare();
    this.findNotice()
      .ui('retryButton')!
      .on('vclick', () => this.start());
  }

  /** Fetches what draws the chart. Where that fails, the next call tries again. */
  start(): void {
    this.findNotice().setVisible(false);
    onceDrawn(this, this.m_code.load())
      .done(() => this.build())
      .fail(() => this.findNotice().tell([]));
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

  private build(): void {
    const [container] = this.jq('chartContainer');
    this.m_chart ??= new this.m_type!(container, Strings.get(container.dataset.textId!));
    onceDrawn(this).done(() => this.bind());
  }

  private bind(): void {
    const collector = this.m_accEventCollector;
    if (!this.m_chart || !collector) return;
    collector.addHandledEventCB(this.drawNext);
    for (const setter of SETTERS) WatchHelper.addWatch(setter, collector.getEventProps(), this.draw);
    this.draw();
  }

  private unbind(): void {
    const collector = this.m_accEventCollector;
    if (!this.m_chart || !collector) return;
    collector.removeHandledEventCB(this.drawNext);
    for (const setter of SETTERS) WatchHelper.removeWatch(setter, collector.getEventProps(), this.draw);
  }

  /** A trip goes on while its user looks elsewhere. When he is back, `start` draws. */
  private readonly drawNext = (): void => {
    if (this.isSeen()) this.draw();
  };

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
