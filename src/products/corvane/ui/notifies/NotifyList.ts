import type { INotifyEditor } from '#core/notifies/INotifyEditor';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { ListPage } from '#core/ui/common/more/ListPage';
import type { NotifyListControl } from '#core/ui/notifies/NotifyListControl';
import type { INotifyDetails } from './NotifyDetails';

/** The screen with the rules by which the service tells the user of his vehicles. */
export class NotifyList extends ListPage<NotifyListControl> {
  static {
    Classes.createClass(NotifyList, 'products.corvane.ui.NotifyList');
  }

  override onCreated(): void {
    super.onCreated();
    this.getControl()
      .getList()
      .onChosen((rule) => this.edit(rule.createEditor()));
    this.ui('addButton')!.on('vclick', () => this.add());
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
}
