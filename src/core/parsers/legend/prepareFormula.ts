import { add, compare, getElement, isEqual, toNumber } from './formulaValues';
import { MetaF } from './MetaF';

/** What a formula's references stand for, at the time it runs. */
interface FormulaValues {
  variables: ReadonlyMap<string, unknown>;
  environment: Readonly<Record<string, unknown>>;
}

/** A formula that has been read. It throws when it asks for an element of the unset value. */
export type Formula = (values: FormulaValues) => unknown;

/** Its value is in a record, so that "return" without one ends the formula too. */
type Statement = (values: FormulaValues) => { value: unknown } | undefined;

type Operator = (a: Formula, b: Formula) => Formula;

interface Token {
  number?: string;
  text?: string;
  reference?: string;
  /** A name or a sign. */
  word?: string;
}

const TOKEN =
  /\s*(?:(?<number>\d*\.?\d+(?:e[-+]?\d+)?)|(?<text>"(?:\\.|[^"\\])*"|'(?:\\.|[^'\\])*')|\{(?<reference>\w+)\}|(?<word>[a-z_]\w*|\{\{|\}\}|[!=]==?|[<>]=?|&&|\|\||[-+*/%!?:;,(){}[\]]))/isy;

const on =
  (operate: (a: unknown, b: unknown) => unknown): Operator =>
  (a, b) =>
  (values) =>
    operate(a(values), b(values));

const onNumbers = (operate: (a: number, b: number) => number): Operator =>
  on((a, b) => operate(toNumber(a), toNumber(b)));

/** The operators with two sides, the loosest first. */
const OPERATORS: Record<string, Operator>[] = [
  { '||': (a, b) => (values) => a(values) || b(values) },
  { '&&': (a, b) => (values) => a(values) && b(values) },
  {
    '==': on(isEqual),
    '!=': on((a, b) => !isEqual(a, b)),
    '===': on((a, b) => a === b),
    '!==': on((a, b) => a !== b),
  },
  {
    '<': on((a, b) => compare(a, b) < 0),
    '<=': on((a, b) => compare(a, b) <= 0),
    '>': on((a, b) => compare(a, b) > 0),
    '>=': on((a, b) => compare(a, b) >= 0),
  },
  { '+': on(add), '-': onNumbers((a, b) => a - b) },
  { '*': onNumbers((a, b) => a * b), '/': onNumbers((a, b) => a / b), '%': onNumbers((a, b) => a % b) },
];

const PREFIXES: Record<string, (value: unknown) => unknown> = {
  '-': (value) => -toNumber(value),
  '+': toNumber,
  '!': (value) => !value,
};

const CONSTANTS: Record<string, unknown> = { true: true, false: false, null: undefined };

/** Stands behind the last token. */
const END = 'the end';

/** What can follow a "return" without a value. */
const ENDS = [END, ';', '}', 'else'];

/**
 * Reads a formula that a server has sent. Its small language has conditions, arithmetic, the functions of
 * `MetaF` and references in braces, and nothing else. Throws for any other text.
 */
export function prepareFormula(
  text: string,
  variableNames: readonly string[],
  environmentNames: readonly string[],
): Formula {
  const statements = new FormulaReader(readTokens(text), variableNames, environmentNames).readAll();
  return (values) => statements(values)?.value;
}

function readTokens(text: string): Token[] {
  const tokens: Token[] = [];
  const end = text.trimEnd().length;
  TOKEN.lastIndex = 0;
  while (TOKEN.lastIndex < end) {
    const start = TOKEN.lastIndex;
    const token: Token | undefined = TOKEN.exec(text)?.groups;
    if (!token) throw new Error(`not understood: ${text.slice(start)}`);
    tokens.push(token);
  }
  return [...tokens, { word: END }];
}

/** In a formula, doubled braces stand for single ones. */
const undouble = (text: string): string => text.replace(/\{\{|\}\}/g, ([brace]) => brace);

const ESCAPES: Record<string, string> = { n: '\n', t: '\t' };

const readLiteral = (text: string): string =>
  undouble(text.slice(1, -1)).replace(/\\(.)/gs, (_, character: string) => ESCAPES[character] ?? character);

/** Turns the tokens into functions, which call each other when the formula runs. */
class FormulaReader {
  private m_position = 0;

  constructor(
    private readonly m_tokens: readonly Token[],
    private readonly m_variableNames: readonly string[],
    private readonly m_environmentNames: readonly string[],
  ) {}

  readAll(): Statement {
    return this.readBlock(() => this.getWord() === END);
  }

  private readBlock(isEnd: () => boolean): Statement {
    const statements: Statement[] = [];
    while (!isEnd()) statements.push(this.readStatement());
    return (values) => {
      for (const statement of statements) {
        const result = statement(values);
        if (result) return result;
      }
      return undefined;
    };
  }

  private readStatement(): Statement {
    if (this.accept(';')) return () => undefined;
    if (this.accept('{')) return this.readBlock(() => this.accept('}'));
    if (this.accept('if')) return this.readCondition();
    if (this.accept('return')) {
      const value = ENDS.includes(this.getWord()) ? () => undefined : this.readExpression();
      this.accept(';');
      return (values) => ({ value: value(values) });
    }
    const expression = this.readExpression();
    if (!this.accept(';') && this.getWord() !== END) this.fail();
    return (values) => void expression(values);
  }

  private readCondition(): Statement {
    this.expect('(');
    const condition = this.readExpression();
    this.expect(')');
    const whenTrue = this.readStatement();
    const whenFalse = this.accept('else') ? this.readStatement() : () => undefined;
    return (values) => (condition(values) ? whenTrue : whenFalse)(values);
  }

  private readExpression(): Formula {
    const condition = this.readOperation();
    if (!this.accept('?')) return condition;
    const whenTrue = this.readExpression();
    this.expect(':');
    const whenFalse = this.readExpression();
    return (values) => (condition(values) ? whenTrue : whenFalse)(values);
  }

  private readOperation(level = 0): Formula {
    const operators = OPERATORS[level];
    if (!operators) return this.readPrefixed();
    let left = this.readOperation(level + 1);
    for (let sign = this.acceptOf(operators); sign; sign = this.acceptOf(operators))
      left = operators[sign](left, this.readOperation(level + 1));
    return left;
  }

  private readPrefixed(): Formula {
    const sign = this.acceptOf(PREFIXES);
    if (!sign) return this.readIndexed();
    const operand = this.readPrefixed();
    return (values) => PREFIXES[sign](operand(values));
  }

  private readIndexed(): Formula {
    let value = this.readValue();
    while (this.accept('[')) {
      const list = value;
      const index = this.readExpression();
      this.expect(']');
      value = (values) => getElement(list(values), index(values));
    }
    return value;
  }

  private readValue(): Formula {
    const constant = this.acceptOf(CONSTANTS);
    if (constant) return () => CONSTANTS[constant];
    if (this.accept('(')) {
      const value = this.readExpression();
      this.expect(')');
      return value;
    }
    const name = this.acceptOf(MetaF);
    if (name) return this.readCall(name);
    const { number, text, reference, word } = this.m_tokens[this.m_position];
    if (word !== undefined) this.fail();
    this.m_position++;
    if (reference !== undefined) return this.resolve(reference);
    const literal = text === undefined ? Number(number) : readLiteral(text);
    return () => literal;
  }

  private readCall(name: keyof typeof MetaF): Formula {
    const call = MetaF[name] as (...values: unknown[]) => unknown;
    const args: Formula[] = [];
    this.expect('(');
    while (!this.accept(')')) {
      if (args.length) this.expect(',');
      args.push(this.readExpression());
    }
    // All arguments count as numbers, but for the one that turns a conversion round.
    const read = (value: unknown, index: number) =>
      name === 'kmToMile' && index ? Boolean(value) : toNumber(value);
    return (values) => call(...args.map((arg, index) => read(arg(values), index)));
  }

  private resolve(name: string): Formula {
    if (this.m_environmentNames.includes(name)) return ({ environment }) => environment[name];
    return this.m_variableNames.includes(name) ? ({ variables }) => variables.get(name) : () => undefined;
  }

  /** The next word; empty for a token of another kind. */
  private getWord(): string {
    return undouble(this.m_tokens[this.m_position].word ?? '');
  }

  private accept(word: string): boolean {
    const isNext = this.getWord() === word;
    if (isNext) this.m_position++;
    return isNext;
  }

  /** Takes the next word if the table has it. */
  private acceptOf<T extends object>(table: T): (keyof T & string) | undefined {
    const word = this.getWord();
    if (!Object.hasOwn(table, word)) return undefined;
    this.m_position++;
    return word as keyof T & string;
  }

  private expect(word: string): void {
    if (!this.accept(word)) this.fail();
  }

  private fail(): never {
    throw new Error(`not expected here: ${Object.values(this.m_tokens[this.m_position]).join('')}`);
  }
}
