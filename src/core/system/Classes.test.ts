import { expect, test } from 'vitest';
import { IUpdatable } from '#core/base/IUpdatable';
import { IManager } from '#core/managers/IManager';
import { appDomain } from './appDomain';
import { Classes } from './Classes';
import './mixedClasses';
import { create } from './create';

class Base {
  static {
    Classes.createClass(Base, 'core.test.Base');
    Classes.inherit(Base, IUpdatable);
    Classes.inherit(Base, IManager);
  }
  m_timeout = 5;
  m_isOn = true;
  m_name = '';

  construct(options?: object): void {
    Classes.addMembers(this, options);
  }

  update(): string {
    return 'base';
  }
}

class Derived extends Base {
  static {
    Classes.createClass(Derived, 'products.corvane.test.Derived');
  }
  override m_timeout = 7;
  m_later = 'default';
}

test('a class is named and found, the one of the product before the one of the core', () => {
  expect(appDomain.getClass('core.test.Base')).toBe(Base);
  expect(appDomain.getClass('core.nowhere.Base')).toBeUndefined();
  expect(appDomain.getClass(Base)).toBe(Base);
  expect(appDomain.findClass('test.Derived')).toBe(Derived);
  expect(appDomain.findClass('test.Base')).toBe(Base);
  expect(new Derived()).toMatchObject({
    className: 'products.corvane.test.Derived',
    shortClassName: 'Derived',
  });
  class Shadow extends Base {
    static {
      Classes.createClass(Shadow, 'products.corvane.test.Base');
    }
  }
  expect(appDomain.findClass('test.Base')).toBe(Shadow);
  expect(appDomain.getClass('core.test.constructor')).toBeUndefined();
});

test('a control is found by its whole name, then in the product, then in the core', () => {
  const name = (fullName: string) => Classes.createClass(class {}, fullName);
  const inCommon = name('core.ui.common.TestList');
  const inTheme = name('core.ui.test.TestList');
  expect(appDomain.findUIClass('TestPage')).toBeUndefined();
  name('core.ui.TestPage');
  const ofProduct = name('products.corvane.ui.common.TestPage');
  expect(
    ['TestList', 'test.TestList', 'core.ui.test.TestList', 'TestPage'].map(appDomain.findUIClass),
  ).toEqual([inCommon, inTheme, inTheme, ofProduct]);
});

test('is sees every base and interface', () => {
  const object = new Derived();
  expect(
    [Derived, Base, IUpdatable, 'core.base.IUpdatable'].map((type) => Classes.is(object, type as never)),
  ).toEqual([true, true, true, true]);
  expect(Classes.is(new Base(), Derived)).toBe(false);
  expect(Classes.is(object, 'core.none')).toBe(false);
  expect(Classes.is(null, Base)).toBe(false);
});

test('an operation that nobody defined fails with its name; a defined one stays', () => {
  const object = new Derived() as Derived & IManager;
  expect(object.update()).toBe('base');
  expect(() => object.getCollection()).toThrow('You must define this method: getCollection');
});

test('options reach the members of a derived class, unset and unknown ones do not', () => {
  const made = create(Derived, { timeout: 1, isOn: false, name: null, later: 'given', other: 1 });
  expect(made).toEqual(Object.assign(new Derived(), { m_timeout: 1, m_isOn: false, m_later: 'given' }));
  Classes.addMembers(made, { timeout: 9, name: 'new' }, true);
  expect(made).toMatchObject({ m_timeout: 1, m_name: 'new' });
});

test('mixed classes run the operation of each mix-in, generic ones take parameters', () => {
  class Counted {
    count(): number {
      return 2;
    }
  }
  class One {
    one = 1;
    go(list: string[]): void {
      list.push('one');
    }
  }
  class Two extends Counted {
    two = 2;
    go(list: string[]): void {
      list.push('two');
    }
  }
  const Mixed = Classes.createMixedClass(undefined, 'core.test.Mixed') as new () => One & Two;
  Classes.mixin(Mixed, One);
  Classes.mixin(Mixed, Two);
  Classes.createMixedMethods(Mixed, ['go']);
  const mixed = new Mixed();
  const heard: string[] = [];
  mixed.go(heard);
  expect(heard).toEqual(['one', 'two']);
  expect(mixed).toMatchObject({ one: 1, two: 2 });
  expect(mixed.count()).toBe(2);

  class Generic {
    static {
      Classes.createClass(Generic, 'core.test.Generic');
    }
    static instantiate(created: object): void {
      Classes.aggregate(created, 'getKind', () => 'made');
    }
  }
  const Made = Classes.instantiateGeneric(Generic, '<"kind": "list">');
  expect(new Made()).toMatchObject({ genericParams: { kind: 'list' } });
  expect((new Made() as unknown as { getKind(): string }).getKind()).toBe('made');
  expect(appDomain.getClass('core.test.Generic<"kind": "list">')).toBe(Made);
});
