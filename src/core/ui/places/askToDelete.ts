import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import type { EditableView } from './BaseViewControl';

/** Deletes the record of a view if the user wants that, and ends its edit. */
export function askToDelete<R>(
  textId: string,
  view: EditableView<R>,
  deleteRecord: (record: R) => Outcome<[], RequestFailure>,
): void {
  const uiManager = appDomain.app.getUIManager();
  const editor = view.getIsEditing() ? view.getDataModelEditor() : undefined;
  uiManager.confirm(Strings.get(`${textId}_DELETE_WARNING`), Strings.get('CONFIRM')).done(() => {
    deleteRecord(view.getDataModel()!).fail(uiManager.alertHttpError);
    editor?.cancel();
  });
}
