import { appDomain } from '#core/system/appDomain';
import type { UiOptionSet, UiOptionSets, UiStates } from './optionSets';

/** States in the order in which their style classes are added; each with its class, if it has one. */
const states = (classes: Record<string, string>): UiStates => ({
  order: Object.keys(classes),
  params: Object.fromEntries(Object.entries(classes).map(([name, css]) => [name, css ? { css } : {}])),
});

/** Marks states that the class does not declare itself. */
const dynamic = (table: UiStates, names: string[]): UiStates => {
  for (const name of names) table.params![name].dynamic = true;
  return table;
};

const ON_PRESS = { toggle: false, clickOnMouseDown: true, clickCoolDown: 0 };

const button = (css: string, pressed: string, disabled: string, rest: UiOptionSet): UiOptionSet => ({
  css,
  toggle: false,
  states: states({ pressed, disabled }),
  ...rest,
});

const mapButton = (css: string): UiOptionSet =>
  button(css, `${css}-Pressed`, 'halvern-ButtonMap-Disabled', { skin: 'buttonMap', ...ON_PRESS });

const buttonStates = { pressed: 'halvern-Button-Pressed', disabled: 'halvern-Button-Disabled' };
const buttonErrorStates = states({
  pressed: buttonStates.pressed,
  error: 'halvern-Button-Error-Red',
  disabled: buttonStates.disabled,
});

const checkbox = (css: string, skin: string): UiOptionSet => ({
  css,
  skin,
  states: states({ selected: `${css}-Selected`, partial: `${css}-Partial`, disabled: `${css}-Disabled` }),
});

const list = (skin: string): UiOptionSet => ({
  css: 'halvern-List',
  skin,
  states: states({ disabled: 'halvern-List-Disabled' }),
});

const rowStates = {
  first: 'halvern-ListRow-First',
  last: 'halvern-ListRow-Last',
  notSelectable: 'halvern-ListRow-NotSelectable',
  pressed: 'halvern-ListRow-Selected',
  selected: 'halvern-ListRow-Selected',
  disabled: 'halvern-ListRow-Disabled',
};

const row = (own: Partial<typeof rowStates>, rest: UiOptionSet): UiOptionSet => ({
  css: 'halvern-ListRow',
  autoUnselectTimeout: 300,
  clickTimeout: 100,
  states: states({ ...rowStates, ...own }),
  ...rest,
});

const eventRow = { pressed: 'halvern-ListRow-Event-Selected', selected: 'halvern-ListRow-Event-Selected' };
const { first: _first, last: _last, ...middleRowStates } = rowStates;

const common: Record<string, UiOptionSets> = {
  BaseInteractive: {
    default: { clickCoolDown: 300, clickOnMouseDown: false, clickOnMouseDownTimeout: 100, clickTimeout: 0 },
  },
  Checkbox: {
    default: checkbox('halvern-Checkbox', 'checkbox'),
    switch: checkbox('halvern-Checkbox-Switch', 'checkboxSwitch'),
    switchSmall: checkbox('halvern-Checkbox-SwitchSmall', 'checkboxSwitch'),
  },
  RadioButton: {
    default: {
      css: 'halvern-RadioButton',
      skin: 'radioButton',
      states: states({ selected: 'halvern-RadioButton-Selected', disabled: 'halvern-RadioButton-Disabled' }),
    },
  },
  Button: {
    default: {
      css: 'halvern-Button',
      skin: 'button',
      toggle: false,
      clickTimeout: 200,
      clickCoolDown: 400,
      states: buttonErrorStates,
    },
    conditional: { css: 'halvern-Button-Green', skin: 'button', toggle: false, states: buttonErrorStates },
    multiState: {
      css: 'halvern-Button',
      skin: 'button',
      toggle: false,
      states: dynamic(
        states({
          pressed: buttonStates.pressed,
          state1: 'halvern-Button-State1',
          state2: 'halvern-Button-State2',
          state3: 'halvern-Button-State3',
          disabled: buttonStates.disabled,
        }),
        ['state1', 'state2', 'state3'],
      ),
    },
    pinNumber: button(
      'halvern-PinNumber-Button',
      'halvern-PinNumber-Button-Pressed',
      'halvern-PinNumber-Button-Disabled',
      // Fast fingers press the next digit sooner than a click that waits.
      { skin: 'button', clickOnMouseDown: true, clickOnMouseDownTimeout: 0, clickCoolDown: 60 },
    ),
    buttonMapWatchSelf: mapButton('halvern-ButtonWatchSelf'),
    buttonMapWatchTracker: mapButton('halvern-ButtonMapWatchTracker'),
    buttonMapWatchRouter: mapButton('halvern-ButtonMapWatchRouter'),
    buttonMapWatchRouter1H: mapButton('halvern-ButtonMapWatchRouter1H'),
    buttonMapWatchTrackerRouter: mapButton('halvern-ButtonMapWatchTrackerRouter'),
    googleMapTypeSwitcherButton: mapButton('halvern-ButtonMapTypeSwitcherButton'),
    showEventsButton: mapButton('halvern-ShowEventsButton'),
    streetViewCloseButton: mapButton('halvern-ButtonCloseStreetView'),
    buttonDeleteRoute: mapButton('halvern-ButtonDeleteRoute'),
    buttonWithIcon: button(
      'halvern-ButtonWithIcon',
      'halvern-ButtonWithIcon-Pressed',
      'halvern-ButtonWithIcon-Disabled',
      { skin: 'buttonWithIcon', ...ON_PRESS },
    ),
    greyButton: button('halvern-Grey-Button', 'halvern-Grey-Button-Pressed', 'halvern-Grey-Button-Disabled', {
      skin: 'button',
      ...ON_PRESS,
    }),
  },
  TextInput: {
    default: {
      css: 'halvern-TextInput',
      states: states({ error: 'halvern-TextInput-Error', disabled: 'halvern-TextInput-Disabled' }),
    },
  },
  TextArea: {
    default: {
      css: 'halvern-TextArea',
      states: states({ error: 'halvern-TextArea-Error', disabled: 'halvern-TextArea-Disabled' }),
    },
  },
  Label: { default: { css: 'halvern-Label' }, emptyLabel: { css: '' } },
  Spinner: {
    default: { css: 'halvern-Spinner', color: '#6d6d72', options: 'large' },
    tiny: { css: 'halvern-SpinnerTiny', color: 'currentColor', options: 'tiny' },
    tinyBlack: { css: 'halvern-SpinnerTiny', color: '#000000', options: 'tiny' },
  },
  Scroll: { default: { css: 'halvern-Scroll', states: states({ disabled: '' }) } },
  Panel: { default: { css: 'halvern-Panel', states: states({ disabled: '' }) } },
  List: {
    default: list('list'),
    selectable: list('listSelectable'),
    withCheckBox: list('listWithCheckBox'),
    withArrow: list('listWithArrow'),
    trackerChooser: list('listTrackerChooser'),
    trackerStatus: list('listTrackerStatus'),
    trackerStatusGroup: list('listTrackerStatusGroup'),
    trackerShortStatus: list('listTrackerShortStatus'),
    trackerEvents: list('listTrackerEvents'),
    tripEvents: list('listTripEvents'),
    trackerCommands: list('listTrackerCommands'),
    mainMenu: list('listMainMenu'),
    datePicker: list('listDatePicker'),
    log: list('listLog'),
    historyMessages: list('listHistoryMessages'),
    mapTypeSwitcher: list('listMapTypeSwitcher'),
    metricChooser: list('listMetricChooser'),
  },
  ListRow: {
    default: row({}, {}),
    selectable: row(
      { selected: 'halvern-ListRow-Selected-Selectable' },
      { autoUnselectTimeout: 0, clickCoolDown: 100 },
    ),
    autoUnselectable: row({}, { clickCoolDown: 100 }),
    withCheckBox: row(
      { pressed: 'halvern-ListRow-Pressed', selected: 'halvern-ListRow-WithCheckBox-Selected' },
      { autoUnselectTimeout: 0, clickCoolDown: 100 },
    ),
    withArrow: row({}, { clickCoolDown: 100 }),
    withArrowAutoUnselectable: row({}, { clickCoolDown: 100 }),
    listEvent: row(eventRow, {}),
    mainMenu: row(
      {},
      {
        css: 'halvern-ListRow-MainMenu',
        states: states({
          ...middleRowStates,
          pressed: 'halvern-ListRow-MainMenu-Selected',
          selected: 'halvern-ListRow-MainMenu-Selected',
        }),
      },
    ),
    logs: row(
      {},
      {
        states: dynamic(
          states({
            ...middleRowStates,
            ...eventRow,
            error: 'halvern-ListRow-Log-Error',
            warn: 'halvern-ListRow-Log-Warn',
            info: 'halvern-ListRow-Log-Info',
            trace: 'halvern-ListRow-Log-Trace',
          }),
          ['error', 'warn', 'info', 'trace'],
        ),
      },
    ),
    trackerShortStatus: row({ first: 'halvern-ListRow-TrackerShortStatus-First', ...eventRow }, {}),
  },
  Page: { default: { css: 'halvern-Page', states: states({ disabled: 'halvern-Page-Disabled' }) } },
  PageContainer: { default: { css: 'halvern-PageContainer' } },
  PageButton: {
    default: {
      css: 'halvern-Button',
      skin: 'button',
      toggle: true,
      groupId: 'pageButtons',
      unpressable: false,
      clickOnMouseDown: true,
      states: states(buttonStates),
    },
  },
  Popup: {
    default: {
      css: 'halvern-Popup',
      autoHide: true,
      autoHideTimeout: 500,
      placementContainerClass: 'global',
      states: states({ disabled: 'halvern-Popup-Disabled' }),
    },
  },
  Header: { default: { css: 'halvern-Header', skin: 'header' } },
};

const control = (css: string, skin: string): UiOptionSets => ({ default: { css: `halvern-${css}`, skin } });

const controls: Record<string, UiOptionSets> = {
  PinControl: control('PinControl', 'pinControl'),
  LoginControl: control('LoginControl', 'loginControl'),
  GoogleMapControl: control('GoogleMapControl', 'googleMapControl'),
  TrackerCommandListControl: control('CommandList', 'trackerCommandListControl'),
  TrackerEventListControl: control('EventList', 'trackerEventListControl'),
  TrackerStatusControl: {
    ...control('TrackerStatusControl', 'trackerStatusControl'),
    mainMenu: { css: 'halvern-TrackerShortStatusControl', skin: 'trackerShortStatusControl' },
  },
  TrackerStatusGroupControl: control('TrackerStatusControl', 'trackerStatusGroupControl'),
  TrackerChooserControl: control('TrackerChooserControl', 'trackerChooserControl'),
  TrackerCommandSendControl: control('TrackerCommandSendControl', 'trackerCommandSendControl'),
  TrackerPosInfoControl: {
    ...control('TrackerPosInfoControl', 'trackerPosInfoControl'),
    map: { css: 'halvern-TrackerPosInfoControl-Map', skin: 'trackerPosInfoMap' },
  },
  CabinetControl: control('CabinetControl', 'cabinetControl'),
  CabinetTrackerEditorControl: control('CabinetTrackerEditorControl', 'cabinetTrackerEditorControl'),
  CabinetLoginEditorControl: control('CabinetLoginEditorControl', 'cabinetLoginEditorControl'),
  'sensors.OdometerEditorControl': control('OdometerEditorControl', 'odometerEditorControl'),
  'sensors.SensorCommonEditorControl': control('SensorCommonEditorControl', 'sensorCommonEditorControl'),
  'sensors.ServiceSensorEditorControl': control('ServiceSensorEditorControl', 'serviceSensorEditorControl'),
  'sensors.ServiceTimeSensorEditorControl': control(
    'ServiceSensorEditorControl',
    'serviceTimeSensorEditorControl',
  ),
  'sensors.BooleanSensorEditorControl': control('BooleanSensorEditorControl', 'booleanSensorEditorControl'),
  'sensors.NextServiceSensorEditorControl': control(
    'ServiceSensorEditorControl',
    'nextServiceTimeSensorEditorControl',
  ),
  DatePicker: control('DatePicker', 'datePicker'),
  DateTimePicker: control('DateTimePicker', 'dateTimePicker'),
  LogControl: control('LogControl', 'logControl'),
  'messages.MessageControl': control('MessageControl', 'messageControl'),
  'messages.HistoryMessageListControl': control('HistoryMessageList', 'historyMessageListControl'),
  'messages.NewUnreadMessageControl': control('NewUnreadMessageControl', 'newUnreadMessageControl'),
  GoogleMapTypeSwitcher: control('GoogleMapTypeSwitcherList', 'googleMapTypeSwitcher'),
  MetricChooserControl: control('MetricChooserControl', 'metricChooserControl'),
  'self_tracking.v1.AccEventsControl': { default: { skin: 'v1AccEventsControl' } },
  'self_tracking.v1.AccEventSettingsControl': { default: { skin: 'v1AccEventSettingsControl' } },
  'self_tracking.v2.AccEventsControl': { default: { skin: 'v2AccEventsControl' } },
  'self_tracking.v2.AccEventSettingsControl': { default: { skin: 'v2AccEventSettingsControl' } },
};

const under = (namespace: string, table: Record<string, UiOptionSets>): Record<string, UiOptionSets> =>
  Object.fromEntries(Object.entries(table).map(([name, sets]) => [`${namespace}.${name}`, sets]));

/** How the control classes are configured. A page chooses one of a class's sets by its name. */
export const uiOptions: Record<string, UiOptionSets> = {
  ...under('core.ui.common', common),
  ...under('core.ui', controls),
};

appDomain.uiOptions = { ...appDomain.uiOptions, ...uiOptions };
