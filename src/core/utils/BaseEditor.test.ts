import { expect, test } from 'vitest';
import { Deferred } from '#core/base/Deferred';
import { BaseEditor } from './BaseEditor';

class NameEditor extends BaseEditor<string> {
  readonly saved = new Deferred<[string], [string, number]>();
  readonly heard: unknown[] = [];

  constructor() {
    super();
    for (const type of ['committing', 'committed', 'canceled', 'released']) {
      this.on(type, (_, data) => void this.heard.push(data ? [type, data] : type));
    }
  }

  keepAfterCommit(): void {
    this.m_releaseOnSuccces = false;
  }

  protected doCommit() {
    return this.saved.promise();
  }

  protected override onCommitted(name: string): void {
    this.heard.push(name);
  }
}

test('a saved record is up to date and its editor released before the caller hears of it', () => {
  const editor = new NameEditor();
  editor.commit().done(() => editor.heard.push('caller'));
  editor.saved.resolve('new name');
  expect(editor.heard).toEqual([
    'committing',
    'new name',
    ['committed', { success: true }],
    'released',
    'caller',
  ]);
});

test('a failure leaves the editor open, and so does success where it is asked to', () => {
  const editor = new NameEditor();
  editor.commit();
  editor.saved.reject('httpError', 500);
  expect(editor.heard).toEqual(['committing', ['committed', { success: false, args: ['httpError', 500] }]]);
  editor.cancel();
  expect(editor.heard.slice(2)).toEqual(['canceled', 'released']);

  const kept = new NameEditor();
  kept.keepAfterCommit();
  kept.saved.resolve('name');
  kept.commit();
  expect(kept.heard).not.toContain('released');
});
