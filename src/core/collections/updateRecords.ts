import type { Key } from '#core/system/IHashTable';
import { changeAtOnce } from './changeAtOnce';
import type { IHashTableCollection } from './IHashTableCollection';

interface RecordSource<Entry, Item> {
  getKey: (entry: Entry) => Key;
  /** Makes the record of an entry that is new; `index` is its place among the entries. */
  make: (index: number) => Item;
  /** Keeps the records that the entries don't name. */
  append?: boolean;
}

/**
 * Brings the records of a collection up to date with a reply's entries. Listeners hear of one change. An entry
 * that can't be read is reported, and keeps none of the others from coming.
 */
export function updateRecords<Entry, Item extends { loadFromData(entry: Entry): void }>(
  records: IHashTableCollection<Item>,
  entries: readonly Entry[],
  { getKey, make, append }: RecordSource<Entry, Item>,
): void {
  changeAtOnce(records, () => {
    entries.forEach((entry, index) => {
      const key = getKey(entry);
      const known = records.getItem(key);
      const record = known ?? make(index);
      try {
        record.loadFromData(entry);
      } catch (error) {
        reportError(error);
        return;
      }
      if (!known) records.addItem(key, record);
    });
    if (!append) records.leaveItems(entries.map(getKey));
  });
}
