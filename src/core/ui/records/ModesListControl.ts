import type { Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import type { Mode } from '#core/modes/Mode';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { Button } from '#core/ui/common/Button';
import { showOneOf } from '#core/ui/common/more/showOneOf';
import { tellReason } from '#core/ui/common/tellFailure';
import { askUser } from '#core/ui/common/tellUser';
import { TrackerListControl } from '#core/ui/trackers/TrackerListControl';

const SHOWN = ['PrivacyMode'];

/** Switches the privacy mode of the selected vehicle. */
export class ModesListControl extends TrackerListControl<Mode> {
  static {
    Classes.createClass(ModesListControl, 'core.ui.ModesListControl');
    Consts.copyTo(ModesListControl);
  }

  /** What was switched since the last load. */
  private readonly m_switched = new Map<Mode, boolean>();
  private readonly m_underWay = new Set<Mode>();

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer((mode, $row, isFirst) => this.renderMode(mode, $row, isFirst));
  }

  override load(): Outcome<[], RequestFailure> {
    const tracker = this.getTracker()!;
    const manager = appDomain.app.getModesManager();
    return this.showLater(manager.load(tracker, SHOWN), () => {
      this.m_switched.clear();
      return manager.getModes(tracker).toArray();
    });
  }

  private renderMode(mode: Mode, $row: JQuery, isFirst: boolean): void {
    const isOn = this.isOn(mode);
    $row.find('#dateStartSession').text(mode.getName() ?? '');
    $row.find('#state').text(Strings.get(isOn ? 'MODE_ON' : 'MODE_OFF'));
    $row.find('#state').toggleClass('tone-good', isOn);
    const buttons = ['#switchModeActive', '#switchModePassive'].map((id) => $row.find(id).iui<Button>()!);
    const [offButton, onButton] = buttons as [Button, Button];
    showOneOf(isOn, offButton, onButton);
    $row.find('#spinner').iui()?.setVisible(this.m_underWay.has(mode));
    if (isFirst)
      $row.find('#switchModeActive, #switchModePassive').on('vclick', () => this.onSwitchValue(mode));
  }

  private isOn(mode: Mode): boolean {
    return this.m_switched.get(mode) ?? mode.getActive();
  }

  private onSwitchValue(mode: Mode): void {
    const tracker = this.getTracker();
    const question = this.isOn(mode) ? 'DISABLE_PRIVACY_MODE_DESCRIPTION' : 'ENABLE_PRIVACY_MODE_DESCRIPTION';
    askUser(question).done(() => tracker && this.switchOver(mode, tracker));
  }

  /** The vehicle is the one whose modes were shown when the user was asked. */
  private switchOver(mode: Mode, tracker: ITracker): void {
    if (this.m_underWay.has(mode)) return;
    const isOn = this.isOn(mode);
    this.m_underWay.add(mode);
    this.getList().invalidateData([mode]);
    appDomain.app
      .getModesManager()
      .sendStatusCommand(mode.getCodeName()!, isOn, tracker)
      .always(() => this.m_underWay.delete(mode))
      .done(() => this.m_switched.set(mode, !isOn))
      .fail((...failure) => tellReason(failure, this.getParentPage()))
      .always(() => this.getList().invalidateData([mode]));
  }
}

export type IModesListControl = ModesListControl;
