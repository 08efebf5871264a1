import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '#core/base/Deferred';
import { FileStorage } from '#core/storages/FileStorage';
import type { DirectoryItem } from '#core/storages/IFileStorage';
import { appDomain } from '#core/system/appDomain';
import type { List } from '#core/ui/common/List';
import { build } from '#core/ui/common/page.fixture';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import type { FileError } from '#platform/files';
import type { FileChooser } from './FileChooser';
import './FileChooser';
import type { FileChooserItem } from './FileChooser';

const storage = new FileStorage();
let chooser: FileChooser;
let paths: string[];
let chosen: (string | undefined)[];

const onPath = (path: string) => void paths.push(path);
const onFile = ({ localPath }: FileChooserItem) => void chosen.push(localPath);

const rows = () =>
  chooser
    .jq('name')
    .get()
    .map((element) => element.textContent);

const choose = (name: string) => {
  const list = chooser.ui('list') as List<FileChooserItem>;
  list.setSelectedIndex(rows().indexOf(name), { trigger: true });
};

async function open(path: string): Promise<void> {
  chooser.setPath(path);
  await chooser.refresh();
}

beforeEach(async () => {
  for (const name of ['', '/Zeta', '/beta']) await storage.createDirectory(`chooser${name}`);
  for (const name of ['fw.bin', '(1).bin', 'fw.BIN', 'fw.bin.txt', 'beta/b.bin']) {
    await storage.saveTextToFile('', `chooser/${name}`);
  }
  appDomain.skins = {
    fileChooser: `<div><div id="list" data-class="List" data-skin="_inner"><div id="rows"><p id="row" data-class="ListRow">
      <i id="iconFile"></i><i id="iconDirectory"></i><b id="name"></b></p></div></div></div>`,
  };
  [chooser] = build<FileChooser>('<div data-class="FileChooser"></div>');
  chooser.setExtensions(['.bin']);
  paths = [];
  chosen = [];
  for (const add of [() => chooser.addCBChangePath(onPath), () => chooser.addCBSelectFile(onFile)]) {
    add();
    add();
  }
});

test('the way up, the directories and the files of the wanted kinds, each with its picture', async () => {
  await open('chooser');
  expect(rows()).toEqual(['...', 'beta', 'Zeta', '(1).bin', 'fw.bin']);
  const isShown = (id: string) =>
    chooser
      .jq(id)
      .get()
      .map((icon) => icon.style.display !== 'none');
  expect(isShown('iconFile')).toEqual([false, false, false, true, true]);
  expect(isShown('iconDirectory')).toEqual([false, true, true, false, false]);
  chooser.setExtensions([]);
  await chooser.refresh();
  expect(rows()).toHaveLength(7);
});

test('a choice leads down, up and to a file', async () => {
  await open('chooser');
  choose('beta');
  await vi.waitFor(() => expect(paths).toEqual(['chooser/beta']));
  expect(rows()).toEqual(['...', 'b.bin']);
  choose('b.bin');
  expect(chosen).toEqual(['chooser/beta/b.bin']);
  choose('...');
  await vi.waitFor(() => expect(paths).toHaveLength(2));
  choose('...');
  await vi.waitFor(() => expect(paths).toHaveLength(3));
  choose('...');
  await vi.waitFor(() => expect(paths).toEqual(['chooser/beta', 'chooser', '', '']));
  expect(rows()).toContain('chooser');
});

test('a directory that can not be read leaves the one before', async () => {
  await open('chooser');
  const shown = rows();
  chooser.setPath('chooser/none', { trigger: true });
  await expect(chooser.refresh()).rejects.toMatchObject({ code: 1 });
  expect([chooser.getPath(), rows(), paths]).toEqual(['chooser', shown, []]);
  await chooser.refresh();
});

test('an answer that a later wish has overtaken changes nothing', async () => {
  const answers: Deferred<[DirectoryItem[]], [FileError]>[] = [];
  const read = vi.spyOn(FileStorage.prototype, 'readDirectoryEntries').mockImplementation(() => {
    answers.push(new Deferred());
    return answers.at(-1)!;
  });
  chooser.setPath('one', { trigger: true });
  chooser.setPath('two', { trigger: true });
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  answers[1].resolve([]);
  answers[0].resolve([{ name: 'late', fullPath: 'one/late', isFile: false, isDirectory: true }]);
  expect([chooser.getPath(), rows(), paths]).toEqual(['two', ['...'], ['two']]);
  read.mockRestore();
});
