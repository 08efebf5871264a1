import { HashTableCollection } from '#core/collections/HashTableCollection';
import { consts } from '#core/consts/constants';
import { Log } from '#core/debug/Log';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { isTrue } from '#core/utils/isTrue';
import { toList } from '#core/utils/toList';
import { toText } from './formulaValues';
import type { ILegend, LegendEntry } from './ILegend';
import type { ILegendManager } from './ILegendManager';
import type { IVariable, ValuesContext, VariableEntry } from './IVariable';
import { legendMessages as messages } from './legendMessages';
import { type Formula, prepareFormula } from './prepareFormula';
import { LegendWarning, Variable } from './Variable';

/** What formulas can ask of the application. */
const environment = {
  get locale() {
    return appDomain.app.getLocale();
  },
  get lang() {
    return appDomain.app.getLang();
  },
  platform: 'android',
  get ver() {
    return consts.VERSION();
  },
  get msystem() {
    return appDomain.app.getMeasurementManager?.()?.getSelected()?.getId();
  },
  appName: 'corvane',
  debug: undefined,
};

/**
 * Turns a sensor's raw value into what the user sees: variables are read from the sensor's records, a formula
 * makes one value of them. The server sends it, so whatever is wrong with it is only logged.
 */
export class Legend implements ILegend {
  static {
    Classes.createClass(Legend, 'core.parsers.legend.Legend');
  }

  private m_desc?: string;
  private readonly m_valuesContexts: ValuesContext[] = [];
  private readonly m_variables = new HashTableCollection<IVariable>();
  private readonly m_returnVariable: Variable;
  private readonly m_formula?: Formula;

  constructor(
    private readonly m_id: string,
    private readonly m_data: LegendEntry,
    private readonly m_legendManager: ILegendManager,
  ) {
    this.m_returnVariable = this.makeVariable({ name: 'func result', ...m_data.function });
    const areVariablesSound = this.fillVariables();
    if (areVariablesSound) this.m_formula = this.prepare();
  }

  getId(): string {
    return this.m_id;
  }

  getDesc(): string | undefined {
    return this.m_desc;
  }

  setDesc(desc: string): void {
    this.m_desc = desc;
  }

  getVisible(): boolean {
    return isTrue(this.m_data.visible);
  }

  getEditable(): boolean {
    return isTrue(this.m_data.editable);
  }

  getLegendManager(): ILegendManager {
    return this.m_legendManager;
  }

  setValuesContextAt(context: ValuesContext, index: number): void {
    this.m_valuesContexts[index] = context;
  }

  getVariables(): HashTableCollection<IVariable> {
    return this.m_variables;
  }

  getReturnVariable(): IVariable {
    return this.m_returnVariable;
  }

  getCanEval(): boolean {
    return Boolean(this.m_formula);
  }

  getCustomProperties(name: string): unknown {
    const isOwn = ['visible', 'editable', 'variables'].includes(name) || !Object.hasOwn(this.m_data, name);
    return isOwn ? undefined : this.m_data[name];
  }

  eval(): IVariable | undefined {
    this.m_returnVariable.setValue(undefined);
    const variables = this.m_formula && this.evalVariables();
    if (!variables) return undefined;
    let result: unknown;
    try {
      result = this.m_formula({ variables, environment });
    } catch (e) {
      this.tell(messages.FORMULA_FAILED, { e });
      return undefined;
    }
    return this.evalResult(result);
  }

  toString(): string {
    return `Id: ${this.m_id}, Описание: ${this.m_desc ?? ''}`;
  }

  /** Reads all variables, so that each fault is told; answers whether there was none. */
  private fillVariables(): boolean {
    let isSound = true;
    for (const data of toList((this.m_data.variables || undefined)?.var)) {
      const variable = this.makeVariable(data);
      const hasValue = variable.metaValue || variable.metaDefaultValue;
      if (!variable.name) this.tell(messages.NO_NAME, { data });
      if (!hasValue) this.tell(messages.NO_VALUE, { data });
      isSound &&= Boolean(variable.name && hasValue);
      this.m_variables.addItem(variable.name ?? '', variable);
    }
    return isSound;
  }

  private prepare(): Formula | undefined {
    const { function: data } = this.m_data;
    const names = this.m_variables.toArray().map(({ name = '' }) => name);
    if (!data?.f) {
      if (names.length) this.tell(messages.BAD_FORMULA, { data, e: 'no formula' });
      return undefined;
    }
    if (names.length && !data.type) {
      this.tell(messages.NO_RESULT_TYPE, { data });
      return undefined;
    }
    try {
      return prepareFormula(data.f, names, Object.keys(environment));
    } catch (e) {
      this.tell(messages.BAD_FORMULA, { data, e });
      return undefined;
    }
  }

  /** The values by name, or none when one of them can't be had; each fault is told. */
  private evalVariables(): Map<string, unknown> | undefined {
    const values = new Map<string, unknown>();
    let isSound = true;
    this.m_variables.forEach((variable) => {
      try {
        variable.eval();
      } catch (e) {
        if (e instanceof LegendWarning) this.tell(messages.DEFAULT_TAKEN, { e }, Log.LEVEL_WARN);
        else {
          this.tell(messages.VARIABLE_FAILED, { e });
          isSound = false;
        }
      }
      values.set(variable.name ?? '', variable.getValue());
    });
    return isSound ? values : undefined;
  }

  /** The formula's value is read like that of any variable: in its type, or the default in its place. */
  private evalResult(value: unknown): IVariable | undefined {
    const result = this.m_returnVariable;
    result.metaValue = toText(value).trim();
    if (value === undefined && !result.metaDefaultValue) this.tell(messages.EMPTY_RESULT, {}, Log.LEVEL_WARN);
    try {
      result.eval();
    } catch (e) {
      this.tell(messages.RESULT_FAILED, { e });
      if (!(e instanceof LegendWarning)) return undefined;
    }
    return result;
  }

  private makeVariable(entry: VariableEntry): Variable {
    const variable = new Variable(entry, this);
    variable.setValuesContexts(this.m_valuesContexts);
    return variable;
  }

  private tell(message: string, { data, e }: { data?: object; e?: unknown }, level = Log.LEVEL_ERROR): void {
    const text = format(message, {
      legend: this,
      data: Log.getObjectInfo(data),
      body: this.m_data.function?.f,
      e: e instanceof Error ? e.message : e,
    });
    Log.fire(text, level, undefined);
  }
}
