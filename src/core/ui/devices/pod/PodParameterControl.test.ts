import { beforeAll, expect, test, vi } from 'vitest';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import type { Button } from '#core/ui/common/Button';
import { build, tapControl } from '#core/ui/common/page.fixture';
import '#core/resources/localeTables';
import '#core/ui/common/Button';
import '#core/ui/common/Label';
import type { TextInput } from '#core/ui/common/TextInput';
import '#core/ui/common/TextInput';
import type { PodParameterControl } from './PodParameterControl';
import './PodParameterControl';
import podParameterControl from './podParameterControl.html?raw';

beforeAll(async () => {
  appDomain.skins = { podParameterControl };
  await Strings.setLocale('en_US');
});

const open = (fields: Record<string, string>) => {
  const [form] = build<PodParameterControl>('<div data-class="devices.pod.PodParameterControl"></div>');
  for (const [id, text] of Object.entries(fields)) form.ui<TextInput>(id)!.setText(text);
  return form;
};

test.each([
  [{}, true, true],
  [{ pIdInput: '0' }, false, false],
  [{ pIdInput: '65536' }, false, false],
  [{ pSizeInput: '0' }, false, false],
  [{ pOffsetInput: '' }, false, false],
  [{ pValueInput: '' }, true, false],
  [{ pValueInput: '1234567' }, true, false],
])('with %o it can be read: %s, and written: %s', (fields, canGet, canSet) => {
  const form = open(fields);
  expect(form.ui<Button>('pGetButton')!.getDisabled()).toBe(!canGet);
  expect(form.ui<Button>('pSetButton')!.getDisabled()).toBe(!canSet);
});

test.each([
  ['2', '5', [5, 0]],
  ['1', '300', [0x2c, 1]],
  ['2', '12.5', [12, 0]],
  ['3', '0', [0, 0, 0]],
])('with the size %s, the value %s is written as %o', (size, value, values) => {
  const form = open({ pSizeInput: size, pValueInput: value });
  const onSet = vi.fn();
  form.addSetParameterCB(onSet);
  vi.useFakeTimers();
  tapControl(form.ui('pSetButton')!);
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect(onSet).toHaveBeenCalledWith({ id: 17, offset: 0, size: Number(size), values });
});
