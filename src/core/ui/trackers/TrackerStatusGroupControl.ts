import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { ILegend } from '#core/parsers/legend/ILegend';
import { Strings } from '#core/resources/Strings';
import type { ISensorValue } from '#core/sensors/ISensorValue';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IPage } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import type { ListRow } from '#core/ui/common/ListRow';
import { setOptions } from '#core/ui/common/optionSets';
import { tellFailure } from '#core/ui/common/tellFailure';
import { findCommandNames } from '#core/ui/sensors/findCommandNames';
import type { Group, GroupControl } from './GroupControl';
import { findShownValues, renderSensor } from './sensorRows';
import { TrackerListControl } from './TrackerListControl';

/** The page on which the user changes a sensor, or sends the commands that belong to it. */
export interface SensorPage extends IPage {
  setSensorValue(value: ISensorValue): void;
}

/** The sensors of a tracker in their groups. A tap on one that the user can do something about leads there. */
export class TrackerStatusGroupControl extends TrackerListControl<ISensorValue> {
  static {
    Classes.createClass(TrackerStatusGroupControl, 'core.ui.TrackerStatusGroupControl');
    setOptions(TrackerStatusGroupControl, { default: { css: 'halvern-TrackerStatusControl' } });
  }

  override onCreated(): void {
    super.onCreated();
    this.getGroups().setRenderer((group, $row, isFirst) => {
      if (isFirst) this.prepareGroup(group, $row);
      // Mostly the values alone have changed: the sensors keep their rows.
      findList($row).setDataProvider(group.itemCollView, { getKey: ({ desc }) => desc });
    });
  }

  override load(): Outcome<unknown[], RequestFailure> {
    const tracker = this.getTracker()!;
    const manager = appDomain.app.getSensorManager();
    // After a change the values from before it are no longer to be seen, let alone to be edited.
    if (!manager.getLastTrackerSensorValues(tracker.getImei())) this.clear();
    const values = manager.loadSensorValues(tracker.getImei());
    return this.showLater(values, () => findShownValues(tracker));
  }

  protected override setItems(values: readonly ISensorValue[] = []): void {
    this.getGroups().setDataProvider(values, ({ desc }) => desc?.getGroupName() ?? '');
  }

  protected override tellFailure(failure: RequestFailure): void {
    tellFailure(failure, { textId: 'SENSORS_LOAD_FAILED' });
  }

  private prepareGroup({ groupId }: Group<ISensorValue>, $row: JQuery): void {
    $row.find('#header').text(Strings.getWord(groupId) || ' ');
    const list = findList($row);
    list.setRenderer((value, $item) => {
      renderSensor(value, $item, 'TIME_FORMAT');
      const canManage = isManageable(value.legend);
      $item.iui<ListRow>()!.setNotSelectable(!canManage);
      $item.find('#arrow').prop('hidden', !canManage);
    });
    list.onChosen((value) =>
      this.leadTo<SensorPage>('sensorManagementPage', (page) => page.setSensorValue(value)),
    );
  }

  private getGroups(): GroupControl<ISensorValue> {
    return this.ui<GroupControl<ISensorValue>>('groupControl')!;
  }
}

const findList = ($row: JQuery) => $row.find('#itemList').iui<List<ISensorValue>>()!;

/** Whether the user can change the sensor, or has commands for it. */
function isManageable(legend: ILegend | undefined): boolean {
  if (legend?.getEditable()) return true;
  return findCommandNames(legend).length > 0 && appDomain.app.getCommandManager().getCommandsEnabled();
}

export type ITrackerStatusGroupControl = TrackerStatusGroupControl;
