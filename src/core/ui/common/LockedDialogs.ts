import * as dialogs from '#platform/dialogs';
import type { IPage } from './IPage';

/** A message has nothing that its reader could agree to. */
const isQuestion = ({ labels }: dialogs.Question): boolean => labels.length > 1;

/**
 * What the user is asked and told, while the lock or another page comes over it: a question ends with its page, a
 * message stays until it is read.
 */
export class LockedDialogs {
  /** They stood on the screen when it was locked, and on this page. */
  private m_hidden: dialogs.Question[] = [];
  private m_page?: IPage;

  /** The lock comes over a page. An open question would stay above it, for anybody to answer. */
  hide(page = this.m_page): void {
    this.m_page = page;
    this.m_hidden.push(...dialogs.takeAway());
  }

  /** A page has taken the place of another or, where none is named, of the lock. */
  follow(page: IPage, from = this.m_page, isUnlocked = true): void {
    this.m_page = undefined;
    // What comes up during the sign-in is about the way ahead, any other question about its own page.
    if (from !== page && from?.getIsPushInHistory()) this.dropQuestions();
    for (const dialog of this.m_hidden.splice(0)) {
      if (isUnlocked) dialogs.ask(dialog);
      else dialog.onAnswer(0);
    }
  }

  /** What the user was asked about is gone. What he was told still holds. */
  dropQuestions(): void {
    const dropped = [...dialogs.takeAway(isQuestion), ...this.m_hidden.filter(isQuestion)];
    this.m_hidden = this.m_hidden.filter((dialog) => !isQuestion(dialog));
    for (const question of dropped) question.onAnswer(0);
  }

  /** Nobody is left to read or answer anything. */
  dropAll(): void {
    for (const dialog of dialogs.takeAway()) dialog.onAnswer(0);
  }
}
