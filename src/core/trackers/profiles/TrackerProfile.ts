import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { type Listed, toList } from '#core/utils/toList';
import { WithFields } from '#core/utils/WithFields';
import { readCarDrivers } from './carDriverFields';
import { EMPTY_PROFILE } from './profileFields';
import { TrackerProfileEditor, type TrackerProfileEditorOptions } from './TrackerProfileEditor';

/** A contract in the server's list, which also tells the drivers' fields. */
export interface ProfileEntry {
  id: string;
  imei?: Listed<string>;
  vin?: string;
  productionyear?: string;
  regcode?: string;
  colorId?: string;
  cartypeid?: string;
  carmodel?: { vendorid?: string; vendor?: string; modelid?: string; model?: string } | '';
  autoserviceid?: string;
  insuranceid?: string;
  questionid?: string;
  carownername?: string;
  carownerlastname?: string;
  carownerpatronymic?: string;
  carownersmsphone?: string;
  carownerworkphone?: string;
  carownerhomephone?: string;
  policyaccepted?: string;
}

/** The contract of a vehicle, with its owner and drivers. It changes only through its editor. */
export class TrackerProfile extends WithFields(class {}, EMPTY_PROFILE, '__set') {
  static {
    Classes.createClass(TrackerProfile, 'core.trackers.profiles.TrackerProfile');
  }

  private m_policyAccepted = false;

  constructor(private readonly m_user: IUser) {
    super();
  }

  getPolicyAccepted(): boolean {
    return this.m_policyAccepted;
  }

  createEditor(options: Partial<TrackerProfileEditorOptions> = {}): TrackerProfileEditor {
    return new TrackerProfileEditor({ profile: this, user: this.m_user, ...options }, this.m_fields);
  }

  loadFromData(entry: ProfileEntry): void {
    const { vendorid, vendor, modelid, model } = entry.carmodel || {};
    this.m_policyAccepted = entry.policyaccepted === 'True';
    this.m_fields = {
      ...this.m_fields,
      id: entry.id,
      imei: toList(entry.imei)[0],
      vin: entry.vin,
      year: Number(entry.productionyear),
      regCode: entry.regcode,
      colorId: entry.colorId,
      carTypeId: entry.cartypeid,
      vendorId: vendorid,
      vendor,
      modelId: modelid,
      model,
      autoServiceId: entry.autoserviceid,
      insuranceId: entry.insuranceid,
      questionId: entry.questionid,
      ownerFirstName: entry.carownername,
      ownerLastName: entry.carownerlastname,
      ownerMidName: entry.carownerpatronymic,
      ownerMobilePhone: entry.carownersmsphone,
      ownerWorkPhone: entry.carownerworkphone,
      ownerHomePhone: entry.carownerhomephone,
      carDrivers: readCarDrivers(entry),
    };
  }
}

export type ITrackerProfile = TrackerProfile;
