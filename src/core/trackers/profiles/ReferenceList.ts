import type { Outcome } from '#core/base/Deferred';
import { shareAnswer } from '#core/base/shareAnswer';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { Key } from '#core/system/IHashTable';

type Ask<Item> = () => Outcome<[items: Item[]], RequestFailure>;

/** Records by their ids. They are loaded once for all who want them; after a failure the next call asks anew. */
export class ReferenceList<Item> {
  readonly items = new HashTableCollection<Item>();
  isLoaded = false;
  readonly load: () => Outcome<[], RequestFailure>;

  constructor(ask: Ask<Item>, getId: (item: Item) => Key) {
    this.load = shareAnswer(() =>
      ask().then((items) => {
        changeAtOnce(this.items, () => {
          for (const item of items) this.items.addItem(getId(item), item);
        });
        this.isLoaded = true;
      }),
    );
  }
}
