import type { ILayer } from '#core/layers/ILayer';
import type { GeoPoint } from '#core/math/GeoPoint';
import '#core/pois/IPoiManager';
import * as ServiceIds from '#core/rates/ServiceIds';
import { appDomain } from '#core/system/appDomain';
import { tellFailure } from '#core/ui/common/tellFailure';
import { after } from '#platform/clock';
import { findView } from './findView';

const MAX_NAME_LENGTH = 64;

/** Milliseconds in which a new place gets its view. */
const VIEW_DELAY = 100;

/** Whether the user's tariff holds places of his own, and lets him make them from addresses. */
export function canAddPoi(): boolean {
  const { app } = appDomain;
  const services = [ServiceIds.USER_GEO_ZONES_COUNT, ServiceIds.USER_POI_ADDING_BY_ADDRESS];
  const isEnabled = (id: string) => Boolean(app.getRateManager().getEnabledService(app.getUser(), id));
  return Boolean(app.getPoiManager) && services.every(isEnabled);
}

/** Keeps an address as a place of the user's, and selects it on the map. */
export function addPoi(address: string, pos: GeoPoint, layer: ILayer | undefined): void {
  const { app } = appDomain;
  const manager = app.getPoiManager!();
  const editor = manager.createPoi().createEditor();
  editor.setPos(pos);
  editor.setName(address.slice(0, MAX_NAME_LENGTH));
  manager
    .addPoi(editor)
    .done((poi) => after(VIEW_DELAY, () => findView(layer, poi)?.setIsSelected(true)))
    .fail((...failure) => tellFailure(failure, { textId: 'POI_ADD_ERROR' }));
}
