import $ from 'jquery';
import { resolved } from '#core/base/Deferred';
import { RefuelEditor } from '#core/refuel/RefuelEditor';
import { Route } from '#core/routes/Route';
import { RoutePoint } from '#core/routes/RoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { appDomain } from '#core/system/appDomain';
import '#core/ui/baidu_map/index';
import '#core/ui/choosers/index';
import '#core/ui/driving_reports/index';
import '#core/ui/restore_by_login/index';
import type { BaiduMapControl } from '#core/ui/baidu_map/BaiduMapControl';
import type { RateChooserControl } from '#core/ui/choosers/RateChooserControl';
import type { RateInfoControl } from '#core/ui/choosers/RateInfoControl';
import type { Popup } from '#core/ui/common/more/Popup';
import type { Page } from '#core/ui/common/Page';
import { UIFactory } from '#core/ui/common/UIFactory';
import type { PolicyListDetailsControl } from '#core/ui/driving_reports/PolicyListDetailsControl';
import type { ScoringPeriodReportControl } from '#core/ui/driving_reports/ScoringPeriodReportControl';
import type { ScoringTotalReportControl } from '#core/ui/driving_reports/ScoringTotalReportControl';
import type { TripScoringShortControl } from '#core/ui/driving_reports/TripScoringShortControl';
import type { TripScoringTrafficControl } from '#core/ui/driving_reports/TripScoringTrafficControl';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { GoogleStaticMapControl } from '#core/ui/map/GoogleStaticMapControl';
import type { ISensorEditWithPhoto } from '#core/ui/records/SensorEditWithPhoto';
import type { IRefuelingInfo } from '#core/ui/refueling/RefuelingInfo';
import type { IVehicleReview } from '#core/ui/review/VehicleReview';
import type { IVehicleReviewCheckList } from '#core/ui/review/VehicleReviewCheckList';
import type { IVehicleReviewMultiplePhoto } from '#core/ui/review/VehicleReviewMultiplePhoto';
import type { IVehicleReviewSinglePhoto } from '#core/ui/review/VehicleReviewSinglePhoto';
import type { CommandPage } from '#core/ui/trackers/TrackerCommandListControl';
import type { SensorPage } from '#core/ui/trackers/TrackerStatusGroupControl';
import { settings } from '#platform/settings';
import type { INotifyDetails } from '#products/corvane/ui/notifies/NotifyDetails';
import type { CrashDescription } from '#products/corvane/ui/records/CrashDescription';
import type { RefuelingReport } from '#products/corvane/ui/records/RefuelingReport';
import type { ITripDetailsEditor } from '#products/corvane/ui/scoring/TripDetailsEditor';
import type { ITripScoringDetails } from '#products/corvane/ui/scoring/TripScoringDetails';
import { anyCorner, findWay } from '../service/world/town';
import '#products/corvane/skins/darkTheme';
import controls from './controls.html?raw';
import { ask, startWizard } from './wizard';

const getPages = () => appDomain.app.getUIManager().findPageContainer()!;
const getPopup = (id: string) => $(`#${id}`).iui<Popup>()!;

async function loadTrips(): Promise<readonly ScoreDetailsCrm[]> {
  const score = appDomain.app.getTripScoreManager().getOrCreateScore();
  await score.loadDetails(20);
  return score.getDetails().toArray();
}

/** Shows the pages of reviews one that is half done. */
async function prepareReview(): Promise<void> {
  const manager = appDomain.app.getVehicleReviewManager();
  await manager.load();
  const review = manager
    .getVehicleReviewList()
    .toArray()
    .find((one) => !one.getTimeEnd())!;
  const id = review.getTechnicalControlId();
  await manager.getVehicleReviewDetails(id);
  const [photos] = manager.getVehicleReviewPhotosList().toArray();
  getPages().getPage<IVehicleReview>('vehicleReviewPage')!.setVehicleReviewId(id);
  getPages().getPage<IVehicleReviewCheckList>('vehicleReviewCheckListPage')!.setVehicleReviewId(id);
  const photoPage = getPages().getPage<IVehicleReviewSinglePhoto>('vehicleReviewSinglePhotoPage')!;
  photoPage.setVehicleReviewId(id);
  photoPage.setCurrentPageData(photos.getPhotoList().toArray()[0]);
  const damagePage = getPages().getPage<IVehicleReviewMultiplePhoto>('vehicleReviewMultiplePhotoPage')!;
  damagePage.onCarouselLoad();
  damagePage.setVehicleReviewId(id);
}

/** What some pages need in their hands before they open. */
const PREPARATIONS: Record<string, () => Promise<void>> = {
  trackerCommandSendPage: async () => {
    const commandManager = appDomain.app.getCommandManager();
    const imei = appDomain.app.getTracker()!.getImei();
    await commandManager.loadByImei(imei);
    const [command] = commandManager.getCollection().getItem(imei)!.toArray();
    getPages().getPage<CommandPage>('trackerCommandSendPage')!.setCommand(command);
  },
  sensorManagementPage: async () => {
    const sensorManager = appDomain.app.getSensorManager();
    const imei = appDomain.app.getTracker()!.getImei();
    await sensorManager.loadSensorValues(imei);
    const value = sensorManager.getLastTrackerSensorValue(imei, 'ServiceMaintenance')!;
    getPages().getPage<SensorPage>('sensorManagementPage')!.setSensorValue(value);
  },
  // It ends by telling so, over whatever page is open then.
  trackerActivationPage: async () => {
    appDomain.app.getUIManager().alert = () => resolved();
  },
  vehicleReviewPage: prepareReview,
  vehicleReviewCheckListPage: prepareReview,
  vehicleReviewSinglePhotoPage: prepareReview,
  vehicleReviewMultiplePhotoPage: prepareReview,
  crashDescriptionPage: async () => {
    const manager = appDomain.app.getCrashManager();
    await manager.load();
    const [crash] = manager.getCrashes().toArray();
    const editor = crash.createEditor();
    editor.setFields({ address: crash.getAddress(), time: crash.getDate() });
    const page = getPages().getPage<CrashDescription>('crashDescriptionPage')!;
    page.setCrashEditor(editor);
    page.doFill();
  },
  notifyDetailsPage: async () => {
    const editor = appDomain.app.getNotifyManager!().createNotify(null).createEditor();
    getPages().getPage<INotifyDetails>('notifyDetailsPage')!.setEditor(editor);
  },
  refuelingInfoPage: async () => {
    const manager = appDomain.app.getRefuelingManager();
    await manager.loadRefuels();
    const [day] = manager.getRefuelList().toArray();
    const [refueling] = day.getRefuelList().toArray();
    getPages().getPage<IRefuelingInfo>('refuelingInfoPage')!.setRefuelingInfo(refueling);
  },
  refuelingReportPage: async () => {
    const page = getPages().getPage<RefuelingReport>('refuelingReportPage')!;
    page.setRefuelEditor(new RefuelEditor({ tracker: appDomain.app.getTracker()!, isNew: true }));
    page.loadFields();
  },
  sensorEditWithPhotoPage: async () => {
    const manager = appDomain.app.getTrackerPositionManager();
    await manager.crmPositionGet();
    const odometer = manager.getTpmCrmManager().getSensors().getItem('Odometer')!;
    getPages().getPage<ISensorEditWithPhoto>('sensorEditWithPhotoPage')!.setSensorData(odometer);
  },
  tripDetailsEditorPage: async () => {
    const [trip] = await loadTrips();
    getPages().getPage<ITripDetailsEditor>('tripDetailsEditorPage')!.setTrip(trip);
  },
  tripScoringDetailsPage: async () => {
    const count = (trip: ScoreDetailsCrm) => trip.getTripEvents().getLength();
    const [trip] = [...(await loadTrips())].sort((a, b) => count(b) - count(a));
    getPages().getPage<ITripScoringDetails>('tripScoringDetailsPage')!.setScoringDetails(trip);
  },
};

/** Opens any page and pop-up of the running application, which loads this module for its pictures. */
const gallery = {
  readPageIds: (): string[] => {
    // Those that nobody has opened wait in a template.
    const [later] = $<HTMLTemplateElement>('#pageContainer > template').get();
    const elements = [...$('#pageContainer').children().get(), ...Array.from(later?.content.children ?? [])];
    const ids = elements.map(({ id }) => id).filter((id) => getPages().getPage(id));
    // These keep a signed-in user from going on, or silence what other pages tell, so they come last.
    const isLast = (id: string) => Number(/^(rpSet|trackerActivation)/.test(id));
    return ids.sort((a, b) => isLast(a) - isLast(b));
  },
  openPage: async (id: string): Promise<void> => {
    await PREPARATIONS[id]?.();
    getPages().setActivePageId(id);
  },
  isPageOpen: (id: string): boolean => getPages().getActivePageId() === id,

  /** How high the page with every control is, its header and footer included. */
  measure: (): number => {
    const { scrollHeight, clientHeight } = controlsPage.findJQ('.halvern-Scroll')[0];
    return innerHeight + scrollHeight - clientHeight;
  },

  ask: () => void ask(),

  readPopupIds: (): string[] =>
    $('[data-class=Popup]')
      .get()
      .map(({ id }) => id),
  /** Answers whether the pop-up belongs to the present page, and so can be seen. */
  openPopup: (id: string): boolean => {
    getPopup(id).setVisible(true);
    return $(`#${id}`)[0].checkVisibility();
  },
  closePopup: (id: string): void => getPopup(id).setVisible(false),
};

declare global {
  interface Window {
    gallery: typeof gallery;
  }
}

window.gallery = gallery;

/** A drive through the town, with a parking on the way. */
function createRoute(): Route {
  const blocks = [...findWay(anyCorner(3), anyCorner(8)), ...findWay(anyCorner(8), anyCorner(5))];
  const route = new Route();
  const { MOVEMENT, PARKING_BEGIN, STOP_BEGIN } = RoutePointState;
  const states = blocks.map((_, index) =>
    index === 9 ? PARKING_BEGIN : index === 15 ? STOP_BEGIN : MOVEMENT,
  );
  const points = blocks.map(({ from }, index) =>
    Object.assign(new RoutePoint(), { ...from, gpsTime: 1_700_000_000 + 60 * index, state: states[index] }),
  );
  route.setPoints(points);
  return route;
}

/** One more page, with every control. */
const $controls = $(controls.replace(/<!--.*?-->\s*/, '')).attr('id', 'controlsPage');
$('#pageContainer').append($controls);
const controlsPage = UIFactory.createControl($controls, appDomain.app.getUIManager()) as Page;
controlsPage.ui('galleryInvalid')!.setError(true);
getPages().addPage(controlsPage);
controlsPage.ui('galleryQuestion')!.on('vclick', ask);
controlsPage.ui('galleryWizard')!.on('vclick', () => startWizard('controlsPage'));

const route = createRoute();
controlsPage.ui<GoogleStaticMapControl>('galleryPicture')!.showRoute(route);
const map = controlsPage.ui<GoogleMapControl>('galleryMap')!;
map.load().done(() => {
  const points = map.showRoute(route).getRoute().getPoints();
  const { lat, lng } = points.at(-1)!;
  const marker = map
    .getMarkerLayer()!
    .addMarker({ id: 'mark', skin: 'searchResultMarkerView', lat, lng, selected: true });
  marker?.findJQ('#addressLabel').text('Lindenstraße 14, Hamburg');
  map.get$Dom().find('.leaflet-marker-icon[title=Stop]').trigger('click');
});

// A stand-in for the provider's script comes from here.
settings.baiduMapProvider = document.location.host;
controlsPage.ui<BaiduMapControl>('galleryBaiduMap')!.load();

const periodReport = controlsPage.ui<ScoringPeriodReportControl>('galleryPeriodReport')!;
const totalReport = controlsPage.ui<ScoringTotalReportControl>('galleryTotalReport')!;
const shortScore = controlsPage.ui<TripScoringShortControl>('galleryShortScore')!;
const trafficLights = controlsPage.ui<TripScoringTrafficControl>('galleryTrafficLights')!;
for (const report of [periodReport, totalReport, shortScore, trafficLights])
  report.setTracker(appDomain.app.getTracker());
shortScore.load();
shortScore.loadMaintenance();
trafficLights.load();
periodReport.load().done(() => {
  totalReport.load();
  const periods = appDomain.app.getVehiclePeriodReportManager();
  const report = periods.getScorePeriodReport(appDomain.app.getTracker()!.getImei())!;
  const policyPeriod = controlsPage.ui<PolicyListDetailsControl>('galleryPolicyPeriod')!;
  policyPeriod.setPeriod(report.getPeriods().toArray()[0]);
  policyPeriod.fill();
});

/** A vehicle chooses among the tariffs that it has had, so this one has another's for a moment. */
async function showRates(): Promise<void> {
  const { app } = appDomain;
  const manager = app.getRateManager();
  const tracker = app.getTracker()!;
  const own = manager.getEnabledRate(tracker)!;
  const rates = app
    .getTrackerManager()
    .getTrackers()
    .toArray()
    .map((one) => manager.getEnabledRate(one)!);
  const other = rates.find((rate) => rate.getId() !== own.getId())!;
  for (const rate of [other, own]) {
    await manager.switchEnabledRate(tracker, rate);
    await app.getUser().load();
  }
  controlsPage.ui<RateInfoControl>('galleryRateInfo')!.setTracker(tracker);
  controlsPage.ui<RateChooserControl>('galleryRateChooser')!.setTracker(tracker);
}
showRates();

// Any page may follow any other here.
getPages().setCBPrePageChangeValidate((_from, to) => to);
