import { Classes } from '#core/system/Classes';
import { setOptions } from '#core/ui/common/optionSets';
import { BaseMessageControl } from './BaseMessageControl';

/** The vehicle is towed away: the map shows where to. */
export class EvacuatorMessageControl extends BaseMessageControl {
  static {
    Classes.createClass(EvacuatorMessageControl, 'core.ui.messages.EvacuatorMessageControl');
    setOptions(EvacuatorMessageControl, { default: { skin: 'evacuatorMessageControl' } });
  }

  override onCreated(): void {
    this.ui('showMapContainer')!.on('vclick', () => this.findPageContainer()?.setActivePageId('mapPage'));
    super.onCreated();
  }
}
