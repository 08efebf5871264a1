import { Strings } from '#core/resources/Strings';

/** Why a request has failed, in the user's words. Where somebody could be reached, there may be other words for it. */
export const explainFailure = ([, kind]: readonly unknown[], otherText = ''): string =>
  kind === 'httpError' ? Strings.get('INTERNET_ERROR') : otherText || Strings.get('ERROR_MESSAGE');
