import { Classes } from '#core/system/Classes';
import type { IList } from '#core/ui/common/IList';
import type { ObjectListControl } from '#core/ui/places/ObjectListControl';
import { SidedNotifyEditor } from './SidedNotifyEditor';

interface MapObject {
  getId(): string;
  getName(): string;
}

/** Rules that wait for a vehicle to come to something on the user's map, or to leave it. */
export abstract class ObjectNotifyEditor extends SidedNotifyEditor {
  static {
    Classes.createClass(ObjectNotifyEditor, 'core.ui.notifies.ObjectNotifyEditor');
  }

  /** The id of the list to choose from. */
  protected abstract readonly m_listId: string;

  override onCreated(): void {
    super.onCreated();
    this.getObjects().addCBSelectedItem(() => this.validate());
    this.getObjects().findJQ('[role=listbox]').attr('aria-required', 'true');
  }

  /** The list may come late. */
  protected override fillValue(id: string | null): void {
    const editor = this.m_dataModelEditor;
    const manager = this.getObjectList().getManager();
    manager?.checkLoaded().done(() => {
      if (id && editor === this.m_dataModelEditor)
        this.getObjects().setSelectedItem(manager.getCollection().getItem(id));
    });
  }

  protected isValueValid(): boolean {
    return this.getObjects().getSelectedIndex() >= 0;
  }

  protected readValue(): string {
    return this.getObjects().getSelectedItem()!.getId();
  }

  private getObjects(): IList<MapObject> {
    return this.getObjectList().getList();
  }

  private getObjectList(): ObjectListControl<MapObject> {
    return this.ui<ObjectListControl<MapObject>>(this.m_listId)!;
  }
}
