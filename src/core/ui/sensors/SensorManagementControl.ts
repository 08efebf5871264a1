import type { ISensorValue } from '#core/sensors/ISensorValue';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { EditorPage } from '#core/ui/common/more/EditorPage';
import { leadToMissing } from '#core/ui/common/more/leadToMissing';
import type { TrackerCommandListControl } from '#core/ui/trackers/TrackerCommandListControl';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import type { BaseSensorEditorControl } from './BaseSensorEditorControl';
import { findCommandNames } from './findCommandNames';
import { SensorEditorFactory } from './SensorEditorFactory';
import { SAVED, SAVING_BEGAN, SAVING_FAILED, saveSensor } from './saveSensor';

/** What the user can do about one sensor: send the commands that belong to it, and edit what it is set to. */
export class SensorManagementControl extends BaseUIControl {
  static {
    Classes.createClass(SensorManagementControl, 'core.ui.sensors.SensorManagementControl');
  }

  private m_sensorValue?: ISensorValue;
  private m_editor?: BaseSensorEditorControl;

  override onCreated(): void {
    super.onCreated();
    const save = this.ui('saveButton')!;
    save.on('vclick', () => {
      if (this.m_editor) saveSensor(this.m_editor, EditorPage.SPREADING_TIME);
    });
    leadToMissing(this, save);
    this.on(`${SAVING_BEGAN} ${SAVED} ${SAVING_FAILED}`, () => this.invalidateSaveButton());
  }

  getTracker(): ITracker | null {
    return this.getCommandList().getTracker();
  }

  /** A sensor of another tracker goes. */
  setTracker(tracker: ITracker | null): void {
    if (tracker === this.getTracker()) return;
    this.getCommandList().setTracker(tracker);
    this.setSensorValue(undefined);
  }

  getSensorValue(): ISensorValue | undefined {
    return this.m_sensorValue;
  }

  setSensorValue(sensorValue: ISensorValue | undefined): void {
    this.m_sensorValue = sensorValue;
    this.invalidateSensorEditor();
    this.invalidateCommands();
  }

  private invalidateSensorEditor(): void {
    const sensorValue = this.m_sensorValue;
    const isEditable = sensorValue?.legend?.getEditable() ?? false;
    this.m_editor?.remove();
    this.m_editor = undefined;
    for (const id of ['editorContainer', 'saveContainer']) this.ui(id)!.setVisible(isEditable);
    if (!sensorValue || !isEditable) return;
    this.m_editor = SensorEditorFactory.createInstance({
      sensorValue,
      $placementContainer: this.jq('editorPlaceHolder'),
      uiManager: this.m_uiManager,
    });
    this.m_editor.on(ValidatorEvent.VALIDATE, () => this.invalidateSaveButton());
    this.invalidateSaveButton();
  }

  private invalidateCommands(): void {
    const names = findCommandNames(this.m_sensorValue?.legend);
    this.ui('sensorCommandContainer')!.setVisible(names.length > 0);
    if (!names.length) return;
    const list = this.getCommandList();
    list.setFilter((command) => names.includes(command.getCodeName() ?? ''));
    list.load(true);
  }

  private invalidateSaveButton(): void {
    const canSave = this.m_editor?.getIsValid() && !this.m_editor.getDisabled();
    this.ui('saveButton')!.setDisabled(!canSave);
  }

  private getCommandList(): TrackerCommandListControl {
    return this.ui<TrackerCommandListControl>('sensorCommandListControl')!;
  }
}

export type ISensorManagementControl = SensorManagementControl;
