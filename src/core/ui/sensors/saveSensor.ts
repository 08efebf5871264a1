import { tellReason } from '#core/ui/common/tellFailure';
import { pause } from '#core/utils/pause';
import type { BaseSensorEditorControl } from './BaseSensorEditorControl';

/** Events from the place of an editor. */
export const SAVING_BEGAN = 'sensorSavingBegan';
export const SAVED = 'sensorSaved';
export const SAVING_FAILED = 'sensorSavingFailed';

/**
 * Saves what the user has edited, and so many milliseconds later leads him back, if he has stayed with it. One that
 * is being saved already rests.
 */
export function saveSensor(editor: BaseSensorEditorControl, delay = 0): void {
  if (editor.getDisabled()) return;
  // It is still there when another sensor has taken the editor away.
  const $place = editor.get$Dom().parent();
  const end = (event: string) => {
    editor.setDisabled(false);
    $place.trigger(event);
  };
  editor.setDisabled(true);
  $place.trigger(SAVING_BEGAN);
  const page = editor.getParentPage();
  const saved = editor
    .save()
    .then(() => pause(delay))
    .done(() => end(SAVED))
    .fail((...failure) => {
      tellReason(failure, page);
      end(SAVING_FAILED);
    });
  page?.whenHere(saved).done(() => {
    if (!editor.getIsRemoved()) editor.findPageContainer()?.backFrom(page);
  });
}
