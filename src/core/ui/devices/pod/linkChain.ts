import { Strings } from '#core/resources/Strings';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import type { Popup } from '#core/ui/common/more/Popup';
import { after } from '#platform/clock';
import {
  type Explanation,
  explainBluetooth,
  explainServer,
  explainTracker,
  type LinkState,
} from './explainLink';
import { showMark } from './showMark';

/** A tap closes the explanation that stands; the next comes after that. */
const INFO_DELAY = 200;

/** The parts of the way from the phone over the tracker to the server, by the ids of their blocks. */
const PARTS = {
  bluetoothContainer: explainBluetooth,
  connectBlockContainer: explainTracker,
  serverContainer: explainServer,
};

/** Shows on a panel with the template `linkChain` how each part stands. */
export function showLinkChain(panel: BaseUIControl, link: LinkState): Explanation[] {
  return Object.entries(PARTS).map(([id, explain]) => {
    const explanation = explain(link);
    const $block = panel.jq(id);
    showMark($block.find('.halvern-LinkMark'), explanation);
    $block.find('.halvern-Unseen').text(Strings.get(explanation.textId));
    return explanation;
  });
}

/** Lets a tap on a part tell more about it. */
export function explainOnTap(panel: BaseUIControl, getInfos: Record<keyof typeof PARTS, () => string>): void {
  for (const [id, getInfo] of Object.entries(getInfos)) {
    panel.ui(id)!.on('vclick', () => {
      const popup = panel.getParentPage()!.ui<Popup>('r7InfoStatusPopup')!;
      popup.ui<Label>('r7InfoStatusLabel')!.setText(getInfo());
      after(INFO_DELAY, () => popup.setVisible(true));
    });
  }
}

/** Fills the rows that name the tracker, and when its log came over and went on. */
export function showLinkDetails(panel: BaseUIControl, link: LinkState): void {
  const formatTime = (time: number | null) => Strings.get('DATE_FORMAT_FULL', time ? new Date(time) : null);
  panel.jq('deviceNameLabel').text(link.deviceName ?? '');
  panel.jq('timeSyncDevice').text(formatTime(link.lastDownloadTime));
  panel.jq('timeSyncServer').text(formatTime(link.lastSendTime));
}
