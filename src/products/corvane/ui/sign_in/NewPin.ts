import { type Outcome, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { ControlOptions } from '#core/ui/common/BaseUIControl';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import { Page } from '#core/ui/common/Page';
import { PinControl } from '#core/ui/sign_in/PinControl';

/** Where a user sets a PIN, and nothing else. */
export class NewPin extends Page {
  static {
    Classes.createClass(NewPin, 'products.corvane.ui.NewPin');
  }

  protected override m_isPushInHistory = false;

  override construct(options?: ControlOptions): void {
    this.setNextPageId('trackerChooserPage');
    super.construct(options);
  }

  override onCreated(): void {
    super.onCreated();
    this.getPad().setMode(PinControl.MODE_NEW);
    this.getPad().on(UIEvents.NEW_PIN_ENTERED, () => this.goToNextPage());
  }

  override doActivate(): Outcome {
    this.getPad().invalidateMode();
    return resolved();
  }

  private getPad(): PinControl {
    return this.ui<PinControl>('pinControl')!;
  }
}

export type INewPin = NewPin;
