import { ApplicationEvent } from '#core/application/IApplication';
import type { IMessageManager } from '#core/messages/IMessageManager';
import { MessageEvents } from '#core/messages/MessageEvents';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { isBeforeMenu } from '#core/ui/common/entrancePages';
import type { IPage } from '#core/ui/common/IPage';
import { refuseEarlyKey } from '#platform/dialogs';
import type { BaseMessageControl } from './BaseMessageControl';
import { MessageFactory } from './MessageFactory';

/** Lays the newest message over the page as soon as it arrives. Who closes it has read it. */
export class NewUnreadMessageControl extends BaseUIControl {
  static {
    Classes.createClass(NewUnreadMessageControl, 'core.ui.messages.NewUnreadMessageControl');
  }

  private m_tracker: ITracker | null = null;
  private m_messageManager?: IMessageManager;
  private m_messageControl?: BaseMessageControl;
  /** Its message waits to be closed, though it may be hidden for now. */
  private m_isOpen = false;
  /** What had the keyboard when it came. */
  private m_focused?: Element | null;

  private readonly m_onNewMessages = () => this.open();
  private readonly m_onPageChange = () => this.updateVisible();
  private readonly m_onChangeUser = () => this.followManager(appDomain.app.getMessageManager());

  override onCreated(): void {
    super.onCreated();
    this.ui('closeButton')!.on('vclick', () => this.onCloseButton());
    this.on('keydown', ({ originalEvent }) => this.onKeyDown(originalEvent as KeyboardEvent));
    this.findPageContainer()?.addCBPageChange(this.m_onPageChange);
    appDomain.app.on(ApplicationEvent.APP_CHANGE_USER, this.m_onChangeUser);
    this.m_onChangeUser();
  }

  override remove(): void {
    this.findPageContainer()?.removeCBPageChange(this.m_onPageChange);
    appDomain.app.off(ApplicationEvent.APP_CHANGE_USER, this.m_onChangeUser);
    this.followManager(undefined);
    super.remove();
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    this.m_tracker = tracker;
    this.checkMessages();
  }

  private followManager(manager: IMessageManager | undefined): void {
    this.m_messageManager?.off(MessageEvents.NEW_UNREAD_MESSAGES, this.m_onNewMessages);
    this.m_messageManager = manager;
    manager?.on(MessageEvents.NEW_UNREAD_MESSAGES, this.m_onNewMessages);
    this.checkMessages();
  }

  private checkMessages(): void {
    if (this.m_tracker && this.m_messageManager?.getIsUnreadMessagesExist()) this.open();
    else this.close();
  }

  private open(): void {
    this.m_messageControl?.remove();
    this.m_messageControl = MessageFactory.createInstance({
      message: this.m_messageManager!.getLastUnreadMessage()!,
      $placementContainer: this.jq('messageContainer'),
      uiManager: this.m_uiManager,
    });
    this.m_$dom[0].ariaLabelledByElements = this.jq('title').get();
    this.m_isOpen = true;
    this.updateVisible();
    // A newer one that takes the place of another has to be read, too, before it can be closed.
    for (const rest of this.m_$dom[0].getAnimations()) rest.play();
  }

  private close(): void {
    this.m_isOpen = false;
    this.updateVisible();
  }

  private onCloseButton(): void {
    this.m_messageControl?.getMessage()?.setIsRead();
    this.close();
  }

  private onKeyDown(event: KeyboardEvent): void {
    refuseEarlyKey(event, this.m_$dom[0]);
    if (event.key === 'Escape' && !event.defaultPrevented) this.onCloseButton();
  }

  /** While it shows, the page behind it takes neither taps nor keys. */
  private updateVisible(): void {
    const pages = this.findPageContainer()!;
    // Nobody reads a message before the lock is open and his vehicle chosen.
    const isVisible = this.m_isOpen && !isBeforeMenu(pages.getActivePageId() ?? '');
    if (isVisible === this.m_visible) return;
    if (isVisible) this.m_focused = document.activeElement;
    pages.get$Dom().attr('inert', isVisible ? '' : null);
    this.setVisible(isVisible);
    if (isVisible) this.ui('closeButton')!.focus();
    else this.returnFocus(pages.getActivePage());
  }

  /** Who was writing goes on where he was, if that is still there. */
  private returnFocus(page?: IPage): void {
    const [element] = page?.get$Dom() ?? [];
    if (element?.contains(this.m_focused!)) (this.m_focused as HTMLElement).focus({ preventScroll: true });
    if (!element?.contains(document.activeElement)) page?.focus();
  }
}

export type INewUnreadMessageControl = NewUnreadMessageControl;
