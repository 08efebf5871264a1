import { expect, test, vi } from 'vitest';
import { HashTableCollection } from './HashTableCollection';
import { updateRecords } from './updateRecords';

test('an entry that cannot be read keeps none of the others from coming', () => {
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  const makeRecord = () => ({
    name: '',
    loadFromData(entry: { name?: string }) {
      this.name = entry.name!.trim();
    },
  });
  const records = new HashTableCollection<ReturnType<typeof makeRecord>>();
  const entries = [{ id: 1, name: ' a' }, { id: 2 }, { id: 3, name: 'c ' }];
  updateRecords(records, entries, { getKey: ({ id }) => id, make: makeRecord });
  expect(records.toArray().map(({ name }) => name)).toEqual(['a', 'c']);
  expect(report).toHaveBeenCalledOnce();
  report.mockRestore();
});
