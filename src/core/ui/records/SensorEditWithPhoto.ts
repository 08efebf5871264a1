import { ResServer, type Upload } from '#core/net/ResServer';
import { urls } from '#core/net/urls';
import type { SensorCrm } from '#core/routes/crm/SensorCrm';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { TextInput } from '#core/ui/common/TextInput';
import { tellUser } from '#core/ui/common/tellUser';
import { PhotoPage } from './PhotoPage';

/** Corrects the odometer of a vehicle, with a photo that proves it. */
export class SensorEditWithPhoto extends PhotoPage {
  static {
    Classes.createClass(SensorEditWithPhoto, 'core.ui.SensorEditWithPhoto');
  }

  protected override readonly m_imageId = 'imagePreviewRefuel';
  protected override readonly m_emptyId = 'imagePattern';
  protected override readonly m_lockDelay = 1000;

  private m_sensor?: SensorCrm;
  /** Whose odometer it is, whatever is selected later. */
  private m_tracker: ITracker | null = null;

  override onCreated(): void {
    super.onCreated();
    this.getField().on('input change', () => this.updateButtons());
  }

  /** Whoever opens the page hands over the odometer of the selected vehicle first. */
  setSensorData(sensor: SensorCrm): void {
    this.m_sensor = sensor;
    this.m_tracker = appDomain.app.getTracker();
  }

  protected override getTopic(): unknown {
    return this.m_sensor;
  }

  protected override beginVisit(): void {
    super.beginVisit();
    this.getField().setText(Number.parseInt(this.m_sensor!.getSensorValue(), 10) || '');
  }

  override doDeactivate(): void {
    this.getField().getInput().blur();
  }

  protected override isWhole(): boolean {
    return Boolean(this.getField().getText());
  }

  protected override upload(photo: string): Upload {
    const fields = {
      sessionid: appDomain.app.getUser().getSessionId() ?? '',
      contractid: Number(this.m_tracker?.getProfileId()),
      newmileage: Number(this.getField().getText()) * 1000,
    };
    return ResServer.imageUpload(photo, fields, undefined, urls.ODOMETER_CORRECTION_URL);
  }

  protected override onSent(): void {
    tellUser('ODOMETER_CORRECTION_SUCCESEFUL_ADDED', 'SUCCESS');
    this.findPageContainer()?.backFrom(this);
  }

  protected override tellFailure(): void {
    tellUser('PHOTO_SEND_ERROR');
  }

  private getField(): TextInput {
    return this.ui<TextInput>('odometerValueInput')!;
  }
}

export type ISensorEditWithPhoto = SensorEditWithPhoto;
