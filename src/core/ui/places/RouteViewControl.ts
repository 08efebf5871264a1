import { Strings } from '#core/resources/Strings';
import type { IRoute } from '#core/routes/IRoute';
import { RouteStatistic } from '#core/routes/RouteStatistic';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';

/** A route on the map. */
interface RouteView {
  getRoute(): IRoute;
}

/** Sums up a route of the past as it is when its view is given. */
export class RouteViewControl extends BaseUIControl {
  static {
    Classes.createClass(RouteViewControl, 'core.ui.RouteViewControl');
  }

  private m_view?: RouteView;

  override onCreated(): void {
    super.onCreated();
    this.ui('closeInfoButton')!.on('vclick', () => this.setVisible(false));
  }

  getView(): RouteView | undefined {
    return this.m_view;
  }

  setView(view: RouteView): void {
    if (view === this.m_view) return;
    this.m_view = view;
    const route = new RouteStatistic(view.getRoute());
    const texts = {
      movementBeginRouteLabel: Strings.get('DATE_FORMAT_FULL', route.getMovementBeginDate()),
      movementEndRouteLabel: Strings.get('DATE_FORMAT_FULL', route.getMovementEndDate()),
      routeTotalTimeLabel: Strings.get('DATE_FORMAT_INTERVAL', route.getTotalTime()),
      routeStopTotalTimeLabel: Strings.get('DATE_FORMAT_INTERVAL', route.getStopTotalTime()),
      routeMovementTotalTimeLabel: Strings.get('DATE_FORMAT_INTERVAL', route.getMovementTotalTime()),
      routeMaxSpeedLabel: Strings.get('FORMAT_SPEED', route.getMaxSpeed()),
      routeAvgSpeedLabel: Strings.get('FORMAT_SPEED', route.getAvgSpeed()),
      routeTotalDistLabel: Strings.get('FORMAT_DIST', route.getTotalDist()),
    };
    for (const [id, text] of Object.entries(texts)) this.ui<Label>(id)!.setText(text);
  }
}

export type IRouteViewControl = RouteViewControl;
