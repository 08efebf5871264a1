import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { tellReason } from '#core/ui/common/tellFailure';
import { askUser } from '#core/ui/common/tellUser';
import type { EditableView } from './BaseViewControl';

/** Deletes the record of a view if the user wants that, and ends its edit. */
export function askToDelete<R>(
  textId: string,
  view: EditableView<R>,
  deleteRecord: (record: R) => Outcome<[], RequestFailure>,
): void {
  const editor = view.getIsEditing() ? view.getDataModelEditor() : undefined;
  askUser(`${textId}_DELETE_WARNING`, 'CONFIRM').done(() => {
    deleteRecord(view.getDataModel()!).fail((...failure) => tellReason(failure));
    editor?.cancel();
  });
}
