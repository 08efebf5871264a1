import type { Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import type { Crash } from '#core/crash/Crash';
import { CrashCrm } from '#core/crash/CrashCrm';
import { CrashEditor } from '#core/crash/CrashEditor';
import { CrashEditorCrm } from '#core/crash/CrashEditorCrm';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { Button } from '#core/ui/common/Button';
import type { IPage } from '#core/ui/common/IPage';
import { LoadedListControl } from '#core/ui/common/LoadedListControl';
import { showText } from '#core/ui/common/showText';
import { tellFailure } from '#core/ui/common/tellFailure';
import { askUser, tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import { openOutside } from '#platform/outside';

/** The page on which a crash is described. */
interface DescriptionPage extends IPage {
  setCrashEditor(editor: CrashEditor): void;
  doFill(): void;
}

const HINT_UP = 'halvern-Hint-Gradient-Up';

/** The crashes of a tracker or, without one, of all the driver's vehicles, the latest first. */
export class CrashListControl extends LoadedListControl<Crash> {
  static {
    Classes.createClass(CrashListControl, 'core.ui.CrashListControl');
    Consts.copyTo(CrashListControl);
  }

  private m_tracker: ITracker | null = null;
  /** Those whose answer is on its way. */
  private readonly m_answered = new Set<Crash>();

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((crash, $row, isFirst) => this.renderCrash(crash, $row, isFirst));
    list.addItemsWatch(['setIsConfirmed', 'loadFromData']);
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  /** Holds from the next load on. */
  setTracker(tracker: ITracker | null): void {
    this.m_tracker = tracker;
  }

  override load(): Outcome<[], RequestFailure> {
    const tracker = this.m_tracker;
    const manager = appDomain.app.getCrashManager();
    return this.showLater(manager.load(tracker), () =>
      [...manager.getCrashes(tracker).toArray()].sort((a, b) => b.getTime() - a.getTime()),
    );
  }

  private renderCrash(crash: Crash, $row: JQuery, isFirst: boolean): void {
    const date = crash.getDate();
    const show = (id: string, text?: string) => showText($row.find(`#${id}`), text);
    $row.find('#date').parent().prop('hidden', !date);
    show('time', Strings.get('TIME_FORMAT_SHORT', date));
    show('date', Strings.get('DATE_FORMAT', date));
    show('speed', Strings.get('FORMAT_SPEED', crash.getSpeed()));
    show('address', crash.getAddress());
    show('trackerName', crash instanceof CrashCrm ? crash.getTrackerName() : undefined);
    show('description', crash.getCrashDesc() || Strings.get('CRASH_NOT_DESCRIBED'));

    const isConfirmed = crash.getIsConfirmed();
    const showIcon = (id: string, isShown: boolean, textId = '') =>
      $row
        .find(`#${id}`)
        .prop('hidden', !isShown)
        .attr('aria-label', textId && Strings.get(textId));
    showIcon('confirmedCrashIconGreen', isConfirmed, 'CRASH_CONFIRMED');
    showIcon('confirmedCrashIconGrey', !isConfirmed);
    showIcon('notConfirmedCrashIconGrey', isConfirmed);
    showIcon('notConfirmedCrashIconRed', !isConfirmed, 'CRASH_NOT_CONFIRMED');
    const confirmButton = $row.find('#confirmCrashButton').iui<Button>();
    confirmButton?.setText(Strings.get(isConfirmed ? 'CRASH_DENY_BUTTON' : 'CRASH_CONFIRM_BUTTON'));
    if (!isFirst) return;

    $row.find('#infoContainer').prop('hidden', true);
    $row.find('#confirmCrashButton').on('vclick', () => this.onConfirmButtonClick(crash));
    $row.find('#updateCrashButton').on('vclick', () => this.onUpdateButtonClick(crash));
    $row.find('#detailsCrashButton').on('vclick', () => this.onDetailsButtonClick(crash));
    $row.find('#hintCrashesButtonDown').on('vclick', () => this.onShowHideInfoContainer($row));
  }

  private onShowHideInfoContainer($row: JQuery): void {
    const $button = $row.find('#hintCrashesButtonDown');
    const isOpening = $button.attr('data-full-show') === 'true';
    $button.attr({ 'data-full-show': String(!isOpening), 'aria-expanded': String(isOpening) });
    $button.toggleClass(HINT_UP, isOpening);
    $row.find('#infoContainer').prop('hidden', !isOpening);
  }

  private onConfirmButtonClick(crash: Crash): void {
    askUser(crash.getIsConfirmed() ? 'CRASH_CONFIRM_DENIAL' : 'CRASH_CONFIRM').done(() => this.answer(crash));
  }

  private answer(crash: Crash): void {
    if (this.m_answered.has(crash)) return;
    this.m_answered.add(crash);
    new Wait(this)
      .follow(crash.getIsConfirmed() ? crash.setIsFalseCrash() : crash.setIsConfirmedCrash())
      .always(() => this.m_answered.delete(crash))
      .done(() => tellUser('CRASH_CONFIRMED_SUCCESS', 'SUCCESS'))
      .fail((...failure) => tellFailure(failure, { page: this.getParentPage() }));
  }

  private onUpdateButtonClick(crash: Crash): void {
    askUser('CRASH_INFO_UPDATE').done(() =>
      this.leadTo<DescriptionPage>('crashDescriptionPage', (page) => {
        page.setCrashEditor(this.createEditor(crash));
        page.doFill();
      }),
    );
  }

  private createEditor(crash: Crash): CrashEditor {
    const tracker = this.m_tracker ?? appDomain.app.getTracker();
    const editor = crash instanceof CrashCrm ? new CrashEditorCrm({ tracker }) : new CrashEditor({ tracker });
    editor.setFields({
      address: crash.getAddress(),
      crashDesc: crash.getCrashDesc(),
      crashId: crash.getId(),
      lat: crash.getLat(),
      lng: crash.getLng(),
      time: crash.getDate(),
    });
    if (crash instanceof CrashCrm && editor instanceof CrashEditorCrm) {
      editor.setContractId(crash.getContractId());
      editor.setTrackerName(crash.getTrackerName());
    }
    return editor;
  }

  private onDetailsButtonClick(crash: Crash): void {
    openOutside(crash.getReportUrl());
  }
}

export type ICrashListControl = CrashListControl;
