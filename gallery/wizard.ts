import $ from 'jquery';
import { appDomain } from '#core/system/appDomain';
import '#core/ui/common/extended/index';
import type { PopupWindow } from '#core/ui/common/extended/PopupWindow';
import { UIFactory } from '#core/ui/common/UIFactory';
import '#core/ui/forms/index';
import { WizardManager } from '#core/ui/wizard/WizardManager';
import type { WizardPage } from '#core/ui/wizard/WizardPage';
import '#core/ui/wizard/WizardPage';
import pages from './wizard.html?raw';

const uiManager = appDomain.app.getUIManager();
const create = (element: HTMLElement) => UIFactory.createControl($(element), uiManager);

/** Lies below the PIN page, which hides an open question. */
const $popupWindow = $('<div id="popupWindow" data-class="PopupWindow">').prependTo('#pageContainer');
const popupWindow = create($popupWindow[0]) as PopupWindow;

export const ask = () =>
  popupWindow.showPrompt('Attention', 'Send the appointment to the workshop?', ['Later', 'Send']);

const wizard = new WizardManager();
wizard.setStartWithMainPage(false);
wizard.setIsCommitAfterLastPage(true);
wizard.setCommitFunc(ask);
for (const element of $('<div>').html(pages).children().appendTo('#pageContainer').get()) {
  const page = create(element) as WizardPage;
  uiManager.findPageContainer()!.addPage(page);
  wizard.getPages().push(page);
}

/** Begins on a page, and leads back to it. */
export function startWizard(mainPageId: string): void {
  wizard.setMainPage(uiManager.findPageContainer()!.getPage(mainPageId));
  wizard.start();
}
