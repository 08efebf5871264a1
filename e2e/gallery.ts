import $ from 'jquery';
import { appDomain } from '#core/system/appDomain';
import type { Popup } from '../src/core/ui/common/more/Popup';
import type { Page } from '../src/core/ui/common/Page';
import { UIFactory } from '../src/core/ui/common/UIFactory';
import controls from './controls.html?raw';

const getPages = () => appDomain.app.getUIManager().findPageContainer()!;
const getPopup = (id: string) => $(`#${id}`).iui<Popup>()!;

/** Opens any page and pop-up of the running application, which loads this module for its pictures. */
const gallery = {
  readPageIds: (): string[] => {
    const elements = $('#pageContainer').children().get();
    return elements.map(({ id }) => id).filter((id) => getPages().getPage(id));
  },
  openPage: (id: string): boolean => getPages().setActivePageId(id),
  isPageOpen: (id: string): boolean => getPages().getActivePageId() === id,

  readPopupIds: (): string[] =>
    $('[data-class=Popup]')
      .get()
      .map(({ id }) => id),
  /** Answers whether the pop-up belongs to the present page, and so can be seen. */
  openPopup: (id: string): boolean => {
    getPopup(id).setVisible(true);
    return $(`#${id}`)[0]!.checkVisibility();
  },
  closePopup: (id: string): void => getPopup(id).setVisible(false),
};

declare global {
  interface Window {
    gallery: typeof gallery;
  }
}

window.gallery = gallery;

/** One more page, with every control. */
const $controls = $(controls.replace(/<!--.*?-->\s*/, '')).attr('id', 'controlsPage');
$('#pageContainer').append($controls);
const controlsPage = UIFactory.createControl($controls, appDomain.app.getUIManager()) as Page;
controlsPage.ui('galleryInvalid')!.setError(true);
getPages().addPage(controlsPage);

// Any page may follow any other here.
getPages().setCBPrePageChangeValidate((_from, to) => to);
