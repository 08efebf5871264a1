import type { Outcome } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';

/** Shows a message in the words of a key; resolved when the user has closed it. */
export const tellUser = (textId: string, titleId = 'ATTENTION'): Outcome<[], []> =>
  appDomain.app.getUIManager().alert(Strings.get(textId), Strings.get(titleId));

/** Asks a question in the words of a key; resolved when the user accepts, rejected when he does not. */
export const askUser = (questionId: string, titleId = 'ATTENTION'): Outcome<[index?: number], []> =>
  appDomain.app.getUIManager().confirm(Strings.get(questionId), Strings.get(titleId));
