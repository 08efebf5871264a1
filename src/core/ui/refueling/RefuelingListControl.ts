import type { Outcome } from '#core/base/Deferred';
import type { HashTableCollection } from '#core/collections/HashTableCollection';
import { Consts } from '#core/consts/Consts';
import { WatchHelper } from '#core/helpers/WatchHelper';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { Refueling } from '#core/refuel/Refueling';
import type { RefuelingItem } from '#core/refuel/RefuelingItem';
import { dateFormat } from '#core/resources/dateFormats';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { List } from '#core/ui/common/List';
import { PagedListControl } from '#core/ui/common/more/PagedListControl';
import { showText } from '#core/ui/common/showText';
import type { TextInput } from '#core/ui/common/TextInput';
import { shortenFractions } from '#core/utils/shortenFractions';
import { toSeconds } from '#core/utils/toSeconds';
import { type DateRangePicker, RANGE_PICKED } from './DateRangePicker';
import type { RefuelingInfo } from './RefuelingInfo';
import type { RefuelingList } from './RefuelingList';

/** The refuellings of all vehicles, day by day: page after page or, of a range of days, at once. */
export class RefuelingListControl extends PagedListControl<RefuelingItem> {
  static {
    Classes.createClass(RefuelingListControl, 'core.ui.RefuelingListControl');
  }

  static readonly HISTORY_REFUELS_COUNT: number = 10;
  static readonly REFUELS_COUNT_LIMIT: number = 500;

  static {
    Consts.copyTo(RefuelingListControl);
  }

  protected override readonly m_goesOnAfterFailure = true;
  /** Whole Unix seconds. */
  private m_range?: { from: number; to: number };

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer((day, $row, isFirst) => this.renderDay(day, $row, isFirst));
    this.getField().on('vclick', () => {
      const picker = this.getPicker();
      if (picker.getVisible()) picker.setVisible(false);
      else picker.open();
    });
    const [field] = this.getField().get$Dom();
    field.ariaControlsElements = this.getPicker().get$Dom().get();
    WatchHelper.addWatch('setVisible', this.getPicker(), () => {
      field.ariaExpanded = `${this.getPicker().getVisible()}`;
    });
    this.getPicker().on(RANGE_PICKED, (_, from: Date, to: Date) => this.onRangePicked(from, to));
    this.ui('closeButtonImg')!.on('vclick', () => {
      this.clearDateRange();
      this.getField().focus();
      getManager().clearDetails();
      this.load();
    });
    this.clearDateRange();
  }

  loadWithDateRange(): Outcome<unknown[], RequestFailure> {
    return this.load();
  }

  /** Holds from the next load on. */
  setDateRange(from: number, to: number): void {
    this.m_range = { from, to };
    this.showRange(true);
  }

  clearDateRange(): void {
    this.m_range = undefined;
    this.getField().setText('');
    this.showRange(false);
  }

  /** Whether there are as many as a list can have. */
  checkIsLimit(): boolean {
    return getManager().getRefuelCount() >= RefuelingListControl.REFUELS_COUNT_LIMIT;
  }

  /** Ends the visit: the next one begins anew. */
  close(): void {
    this.clear();
    this.getPicker().setVisible(false);
    this.clearDateRange();
    getManager().clearDetails();
  }

  protected override getItems(): HashTableCollection<RefuelingItem> {
    return getManager().getRefuelList();
  }

  /** The service's order stands. */
  protected override getTime(): number {
    return 0;
  }

  protected override getLoadedCount(): number {
    return getManager().getRefuelCount();
  }

  /** A range comes at once. */
  protected override getCounts(): { count: number; limit: number } {
    const limit = RefuelingListControl.REFUELS_COUNT_LIMIT;
    return this.m_range
      ? { count: limit, limit: 0 }
      : { count: RefuelingListControl.HISTORY_REFUELS_COUNT, limit };
  }

  protected override request(offset: number, count: number): Outcome<unknown[], RequestFailure> {
    return getManager().loadRefuels(count, this.m_range?.from, this.m_range?.to, !offset);
  }

  private onRangePicked(from: Date, to: Date): void {
    this.getField().setText([from, to].map(writeDay).join(' - '));
    this.getField().focus();
    this.setDateRange(toSeconds(from), toSeconds(to));
    getManager().clearDetails();
    this.loadWithDateRange();
  }

  private showRange(isSet: boolean): void {
    this.getField().get$Dom().attr('filled', String(isSet));
    this.jq('findByDateButtonImg').prop('hidden', isSet);
    this.ui('closeButtonImg')!.setVisible(isSet);
  }

  private renderDay(day: RefuelingItem, $row: JQuery, isFirst: boolean): void {
    const date = day.getTime();
    const month = Strings.get<readonly string[]>('SHORT_MONTH_NAMES')[date.getMonth()];
    // Without a time that can be read there is no month, either.
    $row.find('#mainDateRefueling').text(month ? String(date.getDate()).padStart(2, '0') : '');
    $row.find('#mainMonthRefueling').text(month ?? '');
    const list = $row.find('#listRefuelings').iui<List<Refueling>>()!;
    if (isFirst) {
      list.setRenderer(renderRefueling);
      list.onChosen((refueling) => this.openInfo(refueling));
    }
    list.setDataProvider(day.getRefuelList());
  }

  /** Whoever comes back from there finds the list as it was. */
  private openInfo(refueling: Refueling): void {
    (this.getParentPage() as RefuelingList).setNeedReload(false);
    this.leadTo<RefuelingInfo>('refuelingInfoPage', (page) => page.setRefuelingInfo(refueling));
  }

  private getField(): TextInput {
    return this.ui<TextInput>('rangeDateRefuelingInput')!;
  }

  private getPicker(): DateRangePicker {
    return this.ui<DateRangePicker>('rangePicker')!;
  }
}

const writeDay = dateFormat('REFUELING_DAY_TEMPLATE');

const getManager = () => appDomain.app.getRefuelingManager();

function renderRefueling(refueling: Refueling, $row: JQuery): void {
  const amount = refueling.getFuelAmount();
  $row.find('#refuelTime').text(Strings.get('TIME_FORMAT_SHORT', refueling.getTime()));
  $row.find('#fuelName').text(refueling.getFuelName() ?? '');
  $row.find('#fuelAmount').text(amount ? `${shortenFractions(amount)}${Strings.get('L')}` : '');
  showText($row.find('#trackerName'), refueling.getTrackerName());
}

export type IRefuelingListControl = RefuelingListControl;
