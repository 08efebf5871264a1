import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { ParkingControl } from '#core/ui/parking/ParkingControl';
import type { ModesListControl } from '#core/ui/records/ModesListControl';
import { TrackerPage } from '#products/corvane/ui/trackers/TrackerPage';

/** The screen on which the parking guard and the privacy mode of the selected vehicle are switched. */
export class VehicleModes extends TrackerPage<ModesListControl> {
  static {
    Classes.createClass(VehicleModes, 'products.corvane.ui.VehicleModes');
  }

  override doActivate(move: PageMove): Outcome {
    return super.doActivate(move).done(() => this.getParking().open());
  }

  override doDeactivate(): void {
    this.getParking().close();
  }

  protected override getControl(): ModesListControl {
    return this.ui<ModesListControl>('modesListControl')!;
  }

  private getParking(): ParkingControl {
    return this.ui<ParkingControl>('parkingControl')!;
  }
}
