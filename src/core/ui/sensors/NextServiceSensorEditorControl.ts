import type { Outcome } from '#core/base/Deferred';
import { HVMath } from '#core/math/HVMath';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import type { ISensorValue } from '#core/sensors/ISensorValue';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { setOptions } from '#core/ui/common/optionSets';
import { usesMiles } from '#core/utils/measurement/usesMiles';
import { BaseServiceEditorControl } from './BaseServiceEditorControl';
import { getDistanceUnit, toKm } from './distances';
import { findEvent, getMultiplier } from './sensorEvents';

const toTyped = (km: number): number => (usesMiles() ? Math.round(HVMath.kmToMile(km)) : km);
const toSent = (distance: number): number => (usesMiles() ? Math.round(toKm(distance)) : distance);

/** Sets how far it is from one service to the next, and how long before it the owner hears of it. */
export class NextServiceSensorEditorControl extends BaseServiceEditorControl {
  static {
    Classes.createClass(NextServiceSensorEditorControl, 'core.ui.sensors.NextServiceSensorEditorControl');
    setOptions(NextServiceSensorEditorControl, { default: { skin: 'nextServiceTimeSensorEditorControl' } });
  }

  protected override doFill(sensorValue: ISensorValue): void {
    const { interval, notice } = readDistances(sensorValue);
    this.showUnit(getDistanceUnit());
    this.m_criterion.show(toTyped(interval));
    this.m_interval.show(toTyped(notice));
  }

  protected override doSave(): Outcome<unknown[], RequestFailure> {
    const { interval, notice } = readDistances(this.m_sensorValue!);
    return askInSession(urls.NEXT_MAINTENANCE_CORRECTION_URL, {
      contractid: appDomain.app.getTracker()!.getProfileId(),
      maintenanceinterval: this.m_criterion.read(interval, toSent),
      maintenancenotification: this.m_interval.read(notice, toSent),
    });
  }
}

/** In kilometres. */
function readDistances({ rawData }: ISensorValue): { interval: number; notice: number } {
  const multiplier = getMultiplier(rawData?.data);
  const exceeded = findEvent(rawData?.data, 'update_on_odometer_exceed');
  const approaching = findEvent(rawData?.data, 'on_diff_odometer_less');
  return {
    interval: (Number(exceeded?.reset_interval) || 0) / multiplier,
    notice: (Number(approaching?.criterion) || 0) / multiplier,
  };
}
