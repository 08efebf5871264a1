import type { IPage } from '#core/ui/common/IPage';
import type { IValidatable } from '#core/ui/common/IValidatable';
import type { IWizardManager } from './WizardManager';

/** A step of a wizard. */
export interface IWizardPage extends IPage, IValidatable {
  setNextPageId(pageId: string | undefined): void;
  /** The way back leads through the history, whatever is set here. */
  setPrevPageId(pageId: string | undefined): void;
  getWizardManager(): IWizardManager | undefined;
  setWizardManager(wizardManager: IWizardManager): void;
  /** Whether the user has to fill in the page before he can go on. */
  getValidIsRequired(): boolean;
  setValidIsRequired(validIsRequired: boolean): void;
  getIsDataValid(): boolean;
}
