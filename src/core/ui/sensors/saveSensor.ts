import { appDomain } from '#core/system/appDomain';
import { after } from '#platform/clock';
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
  editor
    .save()
    .done(() =>
      after(delay, () => {
        end(SAVED);
        const page = editor.getParentPage();
        if (page && !editor.getIsRemoved()) editor.findPageContainer()?.backFrom(page);
      }),
    )
    .fail((...failure) => {
      appDomain.app.getUIManager().alertHttpError(...failure);
      end(SAVING_FAILED);
    });
}
