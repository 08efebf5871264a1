import $ from 'jquery';
import type { LastingMakers, ManagerMakers } from '#core/application/BaseApplication';
import type { StringTable } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { UIFactory } from '#core/ui/common/UIFactory';
import { addMenuRows, type MenuRow } from '#products/corvane/ui/main_menu/menuRows';
import { type ActivationPageFinder, addActivationPage } from '#products/corvane/ui/trackers/activationPages';

/** What a deployment can offer beyond the core. */
export interface Feature {
  /** The classes of its pages, by the pages' ids. */
  pages?: Record<string, string>;
  menuRows?: readonly MenuRow[];
  /** Its own way to activate some trackers. */
  findActivationPageId?: ActivationPageFinder;
  /** What it adds to pages that stand: a control's class by the name of the template at whose end it goes. */
  additions?: Record<string, string>;
  /** Texts that the tables of the languages lack. */
  texts?: StringTable;
  managers?: ManagerMakers;
  lastingManagers?: LastingMakers;
}

/**
 * Puts a feature into its places. It comes before any page behind the entrance is built, but perhaps after
 * the user has signed in: whoever needs user or vehicle asks for them and doesn't wait for their events.
 */
export function addFeature(feature: Feature): void {
  const { pages = {}, menuRows = [], additions = {}, texts } = feature;
  const { managers = {}, lastingManagers = {} } = feature;
  appDomain.app.addManagers(managers);
  appDomain.app.addLastingManagers(lastingManagers);
  appDomain.strings = { ...texts, ...appDomain.strings };
  addMenuRows(menuRows);
  if (feature.findActivationPageId) addActivationPage(feature.findActivationPageId);
  for (const [skin, className] of Object.entries(additions)) addToSkin(skin, className);
  const [later] = $<HTMLTemplateElement>('[data-class=PageContainer] > template[data-later]').get();
  for (const [id, name] of Object.entries(pages))
    later?.content.append($('<div>').attr({ id, 'data-class': name })[0]!);
}

function addToSkin(skin: string, className: string): void {
  const $skin = $(appDomain.skins[skin]!).append(UIFactory.createHtmlDeclaration(className));
  appDomain.skins[skin] = $skin[0]!.outerHTML;
}
