import type { Outcome } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import { Classes } from '#core/system/Classes';
import type { CommitResult, IEditor } from './IEditor';

/** The way of every editor from its first change to the end; a derived class says how to save `T`. */
export abstract class BaseEditor<T = unknown> extends Observable implements IEditor {
  static {
    Classes.createClass(BaseEditor, 'core.utils.BaseEditor');
  }

  protected m_releaseOnSuccces = true;
  protected m_isCommitted = false;
  protected m_isNew = false;
  private m_commit?: Outcome<[T]>;

  getIsNew(): boolean {
    return this.m_isNew;
  }

  setIsNew(isNew: boolean): void {
    this.m_isNew = isNew;
  }

  getIsCommitted(): boolean {
    return this.m_isCommitted;
  }

  getIsCommitting(): boolean {
    return this.m_commit?.state() === 'pending';
  }

  protected __setIsCommitted(isCommitted: boolean): void {
    this.m_isCommitted = isCommitted;
  }

  /**
   * Saves, or joins the save under way. When the caller hears of success, the record is up to date and the
   * editor released.
   */
  commit(): Outcome<[T]> {
    if (this.m_commit && this.getIsCommitting()) return this.m_commit;
    this.trigger('committing');
    this.m_commit = this.doCommit();
    return this.m_commit
      .done((data) => {
        this.onCommitted(data);
        this.tellCommitted({ success: true });
        if (this.m_releaseOnSuccces) this.release();
      })
      .fail((...args) => {
        this.onCommitFailed();
        this.tellCommitted({ success: false, args });
      });
  }

  cancel(): void {
    this.trigger('canceled');
    this.release();
  }

  release(): void {
    this.trigger('released');
  }

  /** Sends the edited fields. */
  protected abstract doCommit(): Outcome<[T]>;

  /** Takes the edited fields over into the record. */
  protected onCommitted(_data: T): void {}

  protected onCommitFailed(): void {}

  private tellCommitted(result: CommitResult): void {
    this.trigger('committed', result);
  }
}
