import { Deferred, type Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { BaseInteractive } from '#core/ui/common/BaseInteractive';
import type { Button } from '#core/ui/common/Button';
import type { IPage } from '#core/ui/common/IPage';
import type { IPopupWindow } from '#core/ui/common/IPopupWindow';
import type { Label } from '#core/ui/common/Label';
import { PinLock } from '#core/ui/common/PinLock';

/**
 * Tells or asks something over the pages, in place of the phone's own dialogs. It shows what was asked last:
 * a question that is pushed aside counts as refused, a message goes with the next press.
 */
export class PopupWindow extends BaseInteractive implements IPopupWindow {
  static {
    Classes.createClass(PopupWindow, 'core.ui.common.PopupWindow');
  }

  protected override m_visible = false;
  private m_messages: Deferred<[], []>[] = [];
  private m_question?: Deferred<[], []>;
  /** Had the keyboard when the window opened. */
  private m_opener?: HTMLElement;
  private readonly m_onPageChange = (page: IPage) => this.onPageChange(page);

  override onCreated(): void {
    this.getButton('popupNoButton').on('vclick', () => this.onNoClick());
    this.getButton('popupOkButton').on('vclick', () => this.onOkClick());
    this.on('keydown', (event) => this.onKeyDown(event));
    super.onCreated();
  }

  override remove(): void {
    super.remove();
    this.findPageContainer()?.removeCBPageChange(this.m_onPageChange);
  }

  showAlert(title: string, message: string, okText: string): Outcome<[], []> {
    return this.open(title, message, okText);
  }

  showPrompt(title: string, message: string, [noText, okText]: readonly [string, string]): Outcome<[], []> {
    return this.open(title, message, okText, noText);
  }

  onNoClick(): void {
    this.onClosePopUp();
    this.settle((question) => question.reject());
  }

  onOkClick(): void {
    this.onClosePopUp();
    this.settle((question) => question.resolve());
  }

  /** Hides the window; whoever waits for an answer goes on waiting. */
  onClosePopUp(): void {
    this.setVisible(false);
    this.m_opener?.focus();
    if (this.hasFocus()) this.findPageContainer()?.getActivePage()?.focus();
  }

  /** The keyboard goes on at the accepting button. */
  override focus(): void {
    this.getButton('popupOkButton').focus();
  }

  private open(title: string, message: string, okText: string, noText?: string): Outcome<[], []> {
    const pushedAside = this.m_question;
    const answer = new Deferred<[], []>();
    this.m_question = noText === undefined ? undefined : answer;
    if (!this.m_question) this.m_messages.push(answer);

    this.ui<Label>('infoWindowTitle')!.setText(title);
    this.ui<Label>('infoWindowText')!.setText(message);
    const noButton = this.getButton('popupNoButton');
    noButton.setVisible(noText !== undefined);
    if (noText !== undefined) noButton.setText(noText);
    this.getButton('popupOkButton').setText(okText);

    const pages = this.findPageContainer();
    // What comes up at the PIN page stands above it, and all else is locked behind it.
    const isAtPin = pages?.getPage(PinLock.PAGE_PIN_ID)?.getVisible();
    this.ui('infoWindow')!
      .get$Dom()
      .css('z-index', isAtPin ? 7 : 6);
    pages?.addCBPageChange(this.m_onPageChange);
    if (!this.m_visible) this.m_opener = document.activeElement as HTMLElement;
    this.setVisible(true);
    this.focus();
    pushedAside?.reject();
    return answer.promise();
  }

  /** What is asked or told in reply waits for a press of its own. */
  private settle(answer: (question: Deferred<[], []>) => void): void {
    const [question, messages] = [this.m_question, this.m_messages];
    this.m_question = undefined;
    this.m_messages = [];
    if (question) answer(question);
    // Whoever has told something only waits until it was seen.
    for (const message of messages) message.resolve();
  }

  /** A question ends with the page on which it came up. A message keeps the keyboard, but for the lock. */
  private onPageChange(page: IPage): void {
    if (!this.m_visible) return;
    if (this.m_question) this.onNoClick();
    else if (page.getId() !== PinLock.PAGE_PIN_ID) this.callLater(this.focus);
  }

  /** The keyboard stays in the window until it is closed. */
  private onKeyDown(event: JQuery.TriggeredEvent): void {
    const [noButton, okButton] = [this.getButton('popupNoButton'), this.getButton('popupOkButton')];
    const isQuestion = noButton.getVisible();
    const isOnOk = okButton.get$Dom()[0] === document.activeElement;
    if (event.key === 'Tab') (isQuestion && isOnOk ? noButton : okButton).focus();
    else if (event.key === 'Escape') (isQuestion ? noButton : okButton).trigger('click');
    // A key that is still held down was meant for what stood here before.
    else if (!(event.originalEvent as KeyboardEvent).repeat) return;
    event.preventDefault();
  }

  private hasFocus(): boolean {
    return this.m_$dom[0].contains(document.activeElement);
  }

  private getButton(id: 'popupNoButton' | 'popupOkButton'): Button {
    return this.ui<Button>(id)!;
  }
}
