import { beforeAll, expect, test } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import { build } from '#core/ui/common/page.fixture';
import { putApp } from '#core/user/putApp.fixture';
import { whenDrawn } from '#platform/whenDrawn';
import { LateControl } from './LateControl';

import.meta.glob('../*.html', { eager: true });

class Attic extends LateControl {
  static {
    Classes.createClass(Attic, 'core.ui.Attic');
  }
}

const INSIDE = '<button id="door" type="button" class="red"></button>';

beforeAll(() => {
  putApp();
  appDomain.skins.attic = `<div>${INSIDE}</div>`;
});

test.each([
  ['template', '<div data-class="Attic"></div>'],
  ['own markup', `<div data-class="Attic" data-skin="_inner">${INSIDE}</div>`],
])('what is in its %s is built once, later or for who asks for it', async (_, markup) => {
  const [container] = build(`<div data-class="Container">${INSIDE}</div>`);
  const expected = container.get$Dom().html();
  const [late] = build<Attic>(markup);
  expect(late.get$Dom().is(':visible')).toBe(false);
  await late.checkCreated();
  expect([late.get$Dom().is(':visible'), late.get$Dom().html()]).toEqual([true, expected]);

  const [wanted] = build<Attic>(markup);
  const door = wanted.ui('door');
  expect([wanted.get$Dom().is(':visible'), wanted.get$Dom().html()]).toEqual([true, expected]);
  await new Promise<void>(whenDrawn);
  expect([wanted.ui('door'), wanted.get$Dom().html()]).toEqual([door, expected]);
});
