import type { Outcome } from '#core/base/Deferred';
import type { INotifyEditor } from '#core/notifies/INotifyEditor';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { NotifyListControl } from '#core/ui/notifies/NotifyListControl';
import type { INotifyDetails } from './NotifyDetails';

/** The screen with the rules by which the service tells the user of his vehicles. */
export class NotifyList extends Page {
  static {
    Classes.createClass(NotifyList, 'products.corvane.ui.NotifyList');
  }

  override onCreated(): void {
    super.onCreated();
    this.getControl()
      .getList()
      .addCBSelectedItem((rule) => rule && this.edit(rule.createEditor()));
    this.ui('addButton')!.on('vclick', () => this.add());
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().load();
    return super.doActivate(move);
  }

  /** Most likely it is about the vehicle that the user has chosen, and he wants to hear of it here. */
  private add(): void {
    const { app } = appDomain;
    const editor = app.getNotifyManager!().createNotify(null).createEditor();
    editor.setTrackersImei([app.getTracker()!.getImei()]);
    editor.setPushEnabled(true);
    this.edit(editor);
  }

  private edit(editor: INotifyEditor): void {
    this.leadTo<INotifyDetails>('notifyDetailsPage', (page) => page.setEditor(editor));
  }

  private getControl(): NotifyListControl {
    return this.ui<NotifyListControl>('notifyListControl')!;
  }
}
