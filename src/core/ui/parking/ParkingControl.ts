import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { nameButtons } from '#core/ui/common/ListRow';
import { showOneOf } from '#core/ui/common/more/showOneOf';
import { tellReason } from '#core/ui/common/tellFailure';
import { askUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import { PARKING_UPDATED, ParkingManager } from './ParkingManager';

/** Switches the parking guard of the selected vehicle. It follows its state while its page is open. */
export class ParkingControl extends BaseUIControl {
  static {
    Classes.createClass(ParkingControl, 'core.ui.parking.ParkingControl');
  }

  private m_manager?: ParkingManager;
  private readonly m_wait = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    this.ui('onButton')!.on('vclick', () => this.onSwitch(true));
    this.ui('offButton')!.on('vclick', () => this.onSwitch(false));
    nameButtons(this.m_$dom[0]!);
  }

  open(): void {
    this.close();
    this.m_manager = new ParkingManager();
    this.m_manager.on(PARKING_UPDATED, () => this.showState());
    // Both ways would stand there for a moment, and one go again.
    for (const id of ['onButton', 'offButton']) this.ui(id)!.setVisible(false);
    this.jq('state').prop('hidden', true);
  }

  close(): void {
    this.m_manager?.dispose();
    this.m_manager?.off();
    this.m_manager = undefined;
  }

  /** The first time the user is told what the guard does. */
  private onSwitch(isParking: boolean): void {
    const manager = this.m_manager;
    if (!manager?.getIsFirstParking() || !isParking) {
      this.switchOver(isParking);
      return;
    }
    askUser('PARKING_FIRST', 'PARKING_GUARD').done(() => {
      manager.setIsFirstParking(false);
      if (manager === this.m_manager) this.switchOver(isParking);
    });
  }

  private switchOver(isParking: boolean): void {
    if (this.m_wait.getIsOn() || !this.m_manager) return;
    const request = this.m_manager.setIsParking(isParking);
    request.fail((...failure) => tellReason(failure, this.getParentPage()));
    this.m_wait.follow(request).always(() => this.showState());
  }

  /** When the service can't tell the state, both ways are open. */
  private showState(): void {
    const isKnown = this.m_manager?.getIsKnown() ?? false;
    const isOn = this.m_manager?.getIsParking() ?? false;
    const stateId = isOn ? 'MODE_ON' : 'MODE_OFF';
    this.jq('state')
      .text(isKnown ? Strings.get(stateId) : '')
      .toggleClass('tone-good', isOn)
      .prop('hidden', !isKnown);
    const [onButton, offButton] = [this.ui('onButton')!, this.ui('offButton')!];
    if (!isKnown) for (const button of [onButton, offButton]) button.setVisible(true);
    else showOneOf(isOn, offButton, onButton);
  }
}
