import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';

/**
 * Shows a value as the width of its "mainProgressBar", and on demand what goes beyond the maximum as that of its
 * "overflowProgressBar".
 */
export class ProgressBar extends BaseUIControl {
  static {
    Classes.createClass(ProgressBar, 'core.ui.common.ProgressBar');
  }

  protected m_min = 0;
  protected m_max = 1;
  protected m_showOverflowProgressBar = false;

  override onCreated(): void {
    super.onCreated();
    this.draw();
  }

  getMin(): number {
    return this.m_min;
  }

  setMin(min: number): void {
    this.m_min = min;
    this.callLater(this.draw);
  }

  getMax(): number {
    return this.m_max;
  }

  setMax(max: number): void {
    this.m_max = max;
    this.callLater(this.draw);
  }

  override setValue(value: unknown): void {
    super.setValue(value);
    this.callLater(this.draw);
  }

  getShowOverflowProgressBar(): boolean {
    return this.m_showOverflowProgressBar;
  }

  setShowOverflowProgressBar(isShown: boolean): void {
    this.m_showOverflowProgressBar = isShown;
    this.callLater(this.draw);
  }

  private draw(): void {
    const [min, max, value] = [this.m_min, this.m_max, Number(this.m_value ?? 0)];
    const amount = Math.max((Number.isNaN(value) ? min : value) - min, 0);
    const percentage = min < max ? (amount / (max - min)) * 100 : 0;
    const overflow = this.m_showOverflowProgressBar ? Math.max(percentage - 100, 0) : 0;
    this.setWidth('mainProgressBar', percentage);
    this.setWidth('overflowProgressBar', overflow);
  }

  private setWidth(id: string, percentage: number): void {
    this.ui(id)!.get$Dom()[0]!.style.width = `${Math.min(percentage, 100)}%`;
  }
}

export type IProgressBar = ProgressBar;
