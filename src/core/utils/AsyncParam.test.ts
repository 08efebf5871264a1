import { expect, test, vi } from 'vitest';
import { Classes } from '#core/system/Classes';
import { provideModules } from '#core/system/loadModule';
import { AsyncParam } from './AsyncParam';

test('the class is loaded once, and its object goes to whoever needs it', async () => {
  const load = vi.fn(async () => {
    class Late {
      constructor(readonly options: object) {}
    }
    Classes.createClass(Late, 'core.test.Late');
  });
  provideModules({ 'src/core/test/Late': load });
  const context = { m_late: undefined };
  const param = new AsyncParam({
    moduleName: 'core.test.Late',
    createOptions: { a: 1 },
    context,
    name: 'late',
  });
  expect(load).not.toHaveBeenCalled();
  expect(param.create()).toBe(param.create());
  const late = await param.checkCreated();
  expect(load).toHaveBeenCalledTimes(1);
  expect(late).toMatchObject({ shortClassName: 'Late', options: { a: 1 } });
  expect(context.m_late).toBe(late);
});

test('a class that cannot be loaded rejects', async () => {
  const failed = vi.fn();
  new AsyncParam({ moduleName: 'core.test.None' }).create().fail(failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalled());
});
