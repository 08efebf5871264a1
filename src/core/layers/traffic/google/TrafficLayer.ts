import { Deferred, type Outcome } from '#core/base/Deferred';
import type { IGeoMap, ITrafficLayer } from '#core/geo/maps/IGeoMap';
import type { LayerParams } from '#core/layers/google/BaseLayer';
import type { ILayer } from '#core/layers/ILayer';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';

/** The traffic that the map itself shows, as a layer like any other, but without views. */
export class TrafficLayer implements ILayer {
  static {
    Classes.createClass(TrafficLayer, 'core.layers.traffic.google.TrafficLayer');
  }

  protected m_id = '';
  protected m_map?: IGeoMap;
  protected m_visible = true;
  private readonly m_dfdCreated = new Deferred<[]>();
  private m_nativeLayer?: ITrafficLayer;

  setParams(params: LayerParams<never>): void {
    Classes.addMembers(this, params);
    if (!this.m_map) return;
    this.m_nativeLayer = this.m_map.createTrafficLayer?.();
    this.setVisible(this.m_visible);
    this.m_dfdCreated.resolve();
  }

  getId(): string {
    return this.m_id;
  }

  getName(): string {
    return Strings.get('GOOGLE_TRAFFIC');
  }

  getMap(): IGeoMap | undefined {
    return this.m_map;
  }

  getVisible(): boolean {
    return this.m_visible;
  }

  setVisible(visible: boolean): void {
    this.m_visible = visible;
    this.m_nativeLayer?.setVisible(visible);
  }

  checkCreated(): Outcome<[]> {
    return this.m_dfdCreated.promise();
  }

  getManager(): undefined {}
  setManager(): void {}
  getViews(): undefined {}
  setIsAllSelected(): void {}

  on(): this {
    return this;
  }

  off(): this {
    return this;
  }

  onViews(): this {
    return this;
  }

  offViews(): this {
    return this;
  }
}
