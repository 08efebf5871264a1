import { AxisTypes } from '#core/self_tracking/AxisTypes';
import type { IAccEventProps as IFirstProps } from '#core/self_tracking/v1/AccEventProps';
import type { IAccEventProps as ISecondProps } from '#core/self_tracking/v2/AccEventProps';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { TextInput } from '#core/ui/common/TextInput';

/** What the two generations of detectors have in common, and what only one of them has. */
type Props = Pick<IFirstProps, keyof IFirstProps & keyof ISecondProps> & Partial<IFirstProps & ISecondProps>;

type NumberOf<Getter> = Getter extends `get${infer Name}` ? Name : never;

/** Edits from when on something is an event. */
export abstract class AccEventSettings<T extends Props> extends BaseUIControl {
  static {
    Classes.createClass(AccEventSettings);
  }

  /** The names of whole numbers, by the ids of their fields. */
  protected abstract readonly m_wholeNumbers: Readonly<Record<string, NumberOf<keyof Props>>>;
  private m_accEventProps?: T;

  getAccEventProps(): T | undefined {
    return this.m_accEventProps;
  }

  setAccEventProps(props: T): void {
    this.m_accEventProps = props;
    for (const { input, name } of this.getFields()) input.setText(String(props[`get${name}`]?.()));
  }

  /** What begins with no number leaves the former one. */
  save(): void {
    for (const { input, name, read } of this.getFields())
      this.m_accEventProps?.[`set${name}`]?.(read(input.getText().replace(',', '.')));
  }

  private getFields() {
    const find = (id: string) => this.ui<TextInput>(id)!;
    return [
      ...AxisTypes.ALL.map((direction) => ({
        input: find(`${direction[0].toLowerCase()}${direction.slice(1)}ThresholdInput`),
        name: `G_${direction}` as const,
        read: Number.parseFloat,
      })),
      ...Object.entries(this.m_wholeNumbers).map(([id, name]) => ({
        input: find(id),
        name,
        read: (text: string) => Number.parseInt(text, 10),
      })),
    ];
  }
}
