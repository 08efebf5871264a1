import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { isPlain } from './formulaValues';
import type { ILegend } from './ILegend';
import type { IVariable, LegendValue, ValuesContext, VariableEntry } from './IVariable';
import { legendMessages as messages } from './legendMessages';
import type { Types } from './Types';
import { toType } from './toType';

/** A variable has a value, but not the one that it should have. */
export class LegendWarning extends Error {}

const readText = (value: unknown): string | undefined => (isPlain(value) ? String(value).trim() : undefined);

/** A named value of a formula: a literal, a member of the sensor's records, or the result of another legend. */
export class Variable implements IVariable {
  static {
    Classes.createClass(Variable, 'core.parsers.legend.Variable');
  }

  name?: string;
  metaType?: string;
  metaValue?: string;
  metaDefaultValue?: string;

  private m_type?: Types;
  private m_value?: LegendValue;
  private m_valuesContexts: ValuesContext[] = [];
  private m_isEvaluating = false;

  constructor(
    entry: VariableEntry | undefined,
    private readonly m_legend: ILegend,
  ) {
    this.name = entry?.name;
    this.metaType = entry?.type;
    this.metaValue = readText(entry?.value);
    this.metaDefaultValue = readText(entry?.default);
  }

  getType(): Types | undefined {
    return this.m_type;
  }

  getValue(): LegendValue | undefined {
    return this.m_value;
  }

  setValue(value: LegendValue | undefined): void {
    this.m_value = value;
  }

  getLegend(): ILegend {
    return this.m_legend;
  }

  getValuesContexts(): ValuesContext[] {
    return this.m_valuesContexts;
  }

  setValuesContexts(contexts: ValuesContext[]): void {
    this.m_valuesContexts = contexts;
  }

  eval(): void {
    if (this.m_isEvaluating) throw this.describe(messages.CYCLE);
    this.m_isEvaluating = true;
    this.m_value = undefined;
    this.m_type = undefined;
    try {
      this.evalValueOrDefault();
    } finally {
      this.m_isEvaluating = false;
    }
  }

  toString(): string {
    const { name, metaType, metaValue, metaDefaultValue } = this;
    const more = Object.entries({ type: metaType, value: metaValue, default: metaDefaultValue });
    return `{name: ${name}${more.map(([key, text]) => (text ? `, ${key}: ${text}` : '')).join('')}}`;
  }

  private evalValueOrDefault(): void {
    const { metaValue, metaDefaultValue } = this;
    if (!metaValue && !metaDefaultValue) throw this.describe(messages.NEITHER_VALUE);
    if (!metaValue) {
      this.evalText(metaDefaultValue!);
      return;
    }
    try {
      this.evalText(metaValue, Boolean(metaDefaultValue));
    } catch (e) {
      if (!metaDefaultValue) throw e;
      try {
        this.evalText(metaDefaultValue);
      } catch {
        throw e;
      }
      throw new LegendWarning(format(messages.VALUE_FAILED, { e: (e as Error).message }));
    }
  }

  /** Where a default stands ready, it is also taken for a found 0 and "false". */
  private evalText(text: string, hasDefault = false): void {
    if (!text.startsWith('{')) {
      this.convert(text, messages.BAD_LITERAL);
      return;
    }
    const [first, ...names] = text.slice(1, -1).split('.');
    if (first === 'this' && names.length) this.evalFound(names, hasDefault);
    else if (first === 'this' || names.length > 1) throw this.describe(messages.BAD_REFERENCE);
    else this.evalOther(first, names[0]);
  }

  /** The value is a member of one of the sensor's records. */
  private evalFound(names: readonly string[], hasDefault: boolean): void {
    const val = names[0];
    const found = this.m_valuesContexts.map((context) => findMember(context, names)).find(isSet);
    if (!isSet(found)) throw this.describe(messages.NOT_FOUND, { val });
    if (found === '' || (!found && hasDefault)) throw this.describe(messages.EMPTY_FOUND, { val });
    this.convert(found, messages.BAD_FOUND, val);
  }

  /** The value is that of another sensor of the same tracker, or of one of its variables. */
  private evalOther(id: string, variableName?: string): void {
    const legend = this.m_legend.getLegendManager().getLegends().getItem(id);
    if (!legend) throw this.describe(messages.NO_LEGEND, { legend: id });
    const isWhole = variableName === undefined;
    const other = isWhole ? legend.eval() : legend.getVariables().getItem(variableName);
    if (!other)
      throw this.describe(isWhole ? messages.LEGEND_FAILED : messages.NO_LEGEND_VARIABLE, { legend: id });
    if (!isWhole) evalAnyway(other);
    if (other.metaType !== this.metaType) {
      const message = isWhole ? messages.OTHER_LEGEND_TYPE : messages.OTHER_VARIABLE_TYPE;
      throw this.describe(message, { retType: other.metaType, type: this.metaType });
    }
    this.m_value = other.getValue();
    this.m_type = other.getType();
  }

  private convert(input: unknown, message: string, val?: string): void {
    const { kind, value, detail: error } = toType(this, input);
    if (value === undefined) throw this.describe(message, { val, error });
    this.m_value = value;
    this.m_type = kind;
  }

  private describe(message: string, values?: Record<string, unknown>): Error {
    return new Error(format(message, { variable: this, ...values }));
  }
}

/** Works out a variable, which may have to do with its default. */
function evalAnyway(variable: IVariable): void {
  try {
    variable.eval();
  } catch (error) {
    if (!(error instanceof LegendWarning)) throw error;
  }
}

const isSet = (value: unknown): boolean => value !== undefined && value !== null;

const findMember = (record: ValuesContext, names: readonly string[]): unknown =>
  names.reduce<unknown>(
    (node, name) =>
      isSet(node) && Object.hasOwn(Object(node), name) ? (node as ValuesContext)[name] : undefined,
    record,
  );
