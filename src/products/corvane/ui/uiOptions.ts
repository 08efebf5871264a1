import { appDomain } from '#core/system/appDomain';
import type { UiOptionSet, UiOptionSets } from '#core/ui/common/optionSets';

const marker = (url: string) => ({
  map: { offset: { x: 0, y: 0 }, w: 13, h: 13, anchor: { x: 7, y: 7 }, url },
});

const screen = (skin: string, rest: UiOptionSet = {}): UiOptionSets => ({
  default: { skin, states: { order: ['disabled'] }, ...rest },
});

/** How the product's pages and pop-ups are configured, over what `Page` gives them. */
const screens: Record<string, UiOptionSets> = {
  Login: screen('login'),
  NewPin: screen('newPin'),
  Pin: screen('pin'),
  Main: screen('main'),
  TrackerChooser: screen('trackerChooser'),
  TrackerCommandSend: screen('trackerCommandSend'),
  TrackerCommandList: screen('trackerCommandList'),
  TrackerEventList: screen('trackerEventList'),
  TrackerStatus: screen('trackerStatus'),
  MainMenu: screen('mainMenu'),
  Options: screen('options'),
  Cabinet: screen('cabinet'),
  Support: screen('support'),
  Map: screen('map', {
    trackerIconDesc: marker('res/images/trackermarker.svg'),
    selfIconDesc: marker('res/images/usermarker.svg'),
  }),
  PopupMainMenuControl: screen('popupMainMenuControl'),
  PopupMapButtonControl: screen('popupMapButtonControl'),
  RouteRequest: screen('routeRequest'),
  Log: screen('log'),
  'messages.HistoryMessageList': screen('historyMessageList'),
  TrackerActivation: screen('trackerActivation'),
  R7TrackerActivation: screen('r7TrackerActivation'),
};

appDomain.uiOptions = {
  ...appDomain.uiOptions,
  ...Object.fromEntries(Object.entries(screens).map(([name, sets]) => [`products.corvane.ui.${name}`, sets])),
};
