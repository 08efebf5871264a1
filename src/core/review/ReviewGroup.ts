import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { type Listed, toList } from '#core/utils/toList';
import { withGetters } from '#core/utils/withGetters';

export interface ReviewGroupEntry {
  codename: string;
  name?: string;
  description?: string;
}

interface ReviewItem<Entry> {
  getValue(): unknown;
  loadFromData(entry: Entry): void;
}

const NO_ENTRY: ReviewGroupEntry = { codename: '' };

/** Things of one kind that a review asks for. */
export abstract class ReviewGroup<
  Entry extends { id: string | number },
  Item extends ReviewItem<Entry>,
> extends withGetters(NO_ENTRY, {
  getCodeName: 'codename',
  getName: 'name',
  getDescription: 'description',
}) {
  protected readonly m_items = new HashTableCollection<Item>();
  private m_isFinished?: boolean;

  /** Whether all of them were there at the last load. An empty group never is finished. */
  getIsFinished(): boolean | undefined {
    return this.m_isFinished;
  }

  protected load(entry: ReviewGroupEntry, list: Listed<Entry> | undefined): void {
    const items = toList(list);
    this.m_entry = entry;
    updateRecords(this.m_items, items, { getKey: ({ id }) => id, make: () => this.makeItem() });
    if (items.length)
      this.m_isFinished = this.m_items.toArray().every((item) => (item.getValue() ?? null) !== null);
  }

  protected abstract makeItem(): Item;
}
