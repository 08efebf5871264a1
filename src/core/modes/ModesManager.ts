import type { Outcome } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { Consts } from '#core/consts/Consts';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import type { ITracker } from '#core/trackers/ITracker';
import { OwnedManager } from '#core/user/OwnedManager';
import { toList } from '#core/utils/toList';
import { Mode, type ModesReply } from './Mode';

/** The modes of each vehicle's contract. */
export class ModesManager extends OwnedManager {
  static {
    Classes.createClass(ModesManager, 'core.modes.ModesManager');
  }

  static readonly SET_ON: string = 'SetOn';
  static readonly SET_OFF: string = 'SetOff';

  static {
    Consts.copyTo(ModesManager);
  }

  private readonly m_modes = new HashTableCollection<HashTableCollection<Mode>>();

  getModes(tracker: ITracker): HashTableCollection<Mode> {
    return getOrAdd(this.m_modes, tracker.getImei(), () => new HashTableCollection());
  }

  /** Keeps only the modes with these code names, if some are given. */
  load(tracker: ITracker, codeNames?: readonly string[]): Outcome<[], RequestFailure> {
    const fields = { contractid: tracker.getProfileId() };
    return this.askService<ModesReply>(urls.CONTRACT_MODE_GET_URL, fields).then(({ modes }) => {
      const entries = toList(modes ? modes.mode : undefined);
      if (!entries.length) return;
      const wanted = entries.filter(({ codename }) => codeNames?.includes(codename) ?? true);
      updateRecords(this.getModes(tracker), wanted, {
        getKey: ({ codename }) => codename,
        make: () => new Mode(),
      });
    });
  }

  /** Switches a mode that is on off, and on otherwise. The records change with the next load. */
  sendStatusCommand(codeName: string, isOn: boolean, tracker: ITracker): Outcome<[], RequestFailure> {
    const fields = {
      contractid: tracker.getProfileId(),
      mode: codeName,
      command: isOn ? ModesManager.SET_OFF : ModesManager.SET_ON,
    };
    return this.askService(urls.CONTRACT_MODE_SET_URL, fields).then(() => undefined);
  }
}

export type IModesManager = ModesManager;
