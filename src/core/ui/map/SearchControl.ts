import $ from 'jquery';
import type { IGeocoderResult } from '#core/geo/geocoders/IGeocoderResult';
import type { IGeoObject } from '#core/geo/IGeoObject';
import type { ILayer } from '#core/layers/ILayer';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import type { Label } from '#core/ui/common/Label';
import type { List } from '#core/ui/common/List';
import type { TextInput } from '#core/ui/common/TextInput';
import { Searcher } from '#core/utils/search/Searcher';
import type { SearcherResult } from '#core/utils/search/SearcherResult';
import { type SearchType, SearchTypes } from '#core/utils/search/SearchTypes';
import '#core/zones/IZoneManager';
import { addPoi, canAddPoi } from './addPoi';
import { findView } from './findView';
import type { GoogleMapControl } from './GoogleMapControl';

const { ADDRESS, POIS, TRACKERS, ZONES } = SearchTypes;

const ICONS: Record<SearchType, string> = {
  [ADDRESS]: 'icon-map-pin',
  [POIS]: 'icon-star',
  [TRACKERS]: 'icon-car',
  [ZONES]: 'icon-polygon',
};

/** The search box of a map: it finds vehicles and addresses, and places and zones where there are any. */
export class SearchControl extends BaseUIControl {
  static {
    Classes.createClass(SearchControl, 'core.ui.SearchControl');
  }

  protected m_googleMapControl?: GoogleMapControl;
  protected m_poiLayer?: ILayer;
  protected m_zoneLayer?: ILayer;

  private m_minCharsCount = 2;
  private m_textInput!: TextInput;
  private m_list!: List<SearcherResult>;
  private m_notice!: Label;
  private readonly m_searcher = new Searcher();
  private readonly m_onTap = ({ target }: JQuery.TriggeredEvent) => {
    if (!this.jq('searchContainer')[0].contains(target)) this.hideList();
  };

  override onCreated(): void {
    super.onCreated();
    this.m_googleMapControl ??= this.getParent() as GoogleMapControl;
    this.m_textInput = this.ui<TextInput>('textInput')!;
    this.m_list = this.ui<List<SearcherResult>>('innerList')!;
    this.m_textInput.on('input vclick', () => this.search()).on('keydown', (event) => this.onKeyDown(event));
    this.m_notice = this.ui<Label>('searchNotice')!;
    this.m_list.setRenderer(renderResult);
    this.m_list.setDataProvider(this.m_searcher.getResults());
    this.m_list.onChosen((result) => this.choose(result));
    this.getField().ariaControlsElements = [this.m_list.get$Dom()[0]];
    const button = this.ui<Button>('openButton')!;
    button.on('vclick', () => {
      this.ui('searchContainer')!.setVisible(button.getPressed());
      if (button.getPressed()) this.m_textInput.focus();
    });
  }

  override remove(): void {
    this.hideList();
    this.m_searcher.search('', 0);
    super.remove();
  }

  /** A shorter text finds nothing. */
  setMinCharsCount(count: number): void {
    this.m_minCharsCount = count;
  }

  private getField(): Element {
    return this.m_textInput.getInput();
  }

  private search(): void {
    const { app } = appDomain;
    this.showList();
    // What has no layer could not be shown on this map.
    this.m_searcher.setParams({
      trackerManager: app.getTrackerManager(),
      poiManager: this.m_poiLayer && app.getPoiManager?.(),
      zoneManager: this.m_zoneLayer && app.getZoneManager?.(),
    });
    const text = this.m_textInput.getText().trim();
    this.m_notice.setVisible(false);
    this.m_searcher
      .search(text.length < this.m_minCharsCount ? '' : text, ADDRESS | POIS | TRACKERS | ZONES)
      .done(() => this.tellIfEmpty('NO_DATA'))
      .fail(() => this.tellIfEmpty('INTERNET_ERROR'));
  }

  private tellIfEmpty(textId: string): void {
    if (this.m_searcher.getResults().getLength()) return;
    this.m_notice.setText(Strings.get(textId));
    this.m_notice.setVisible(true);
  }

  private showList(): void {
    if (this.m_list.getVisible()) return;
    this.m_list.setVisible(true);
    this.getField().ariaExpanded = 'true';
    $(document.body).on('vclick', this.m_onTap);
  }

  private hideList(): void {
    $(document.body).off('vclick', this.m_onTap);
    this.m_list.setVisible(false);
    this.getField().ariaExpanded = 'false';
    this.getField().ariaActiveDescendantElement = null;
    // The same row can be chosen again.
    this.m_list.setSelectedIndex(-1);
  }

  private onKeyDown(event: JQuery.TriggeredEvent): void {
    const keys: Record<string, () => void> = {
      Enter: () => this.commit(),
      ArrowUp: () => this.moveSelection(-1),
      ArrowDown: () => this.moveSelection(1),
    };
    const act = keys[event.key ?? ''];
    if (!act) return;
    event.preventDefault();
    if (this.m_list.getVisible()) act();
    else this.search();
  }

  private commit(): void {
    // What is listed was found for an earlier text.
    if (this.m_searcher.getIsWaiting()) return;
    const selected = this.m_list.getSelectedItem();
    const first = this.m_searcher.getResults().getItemAt(0);
    if (selected) this.m_textInput.setText(selected.getName());
    else if (first) this.choose(first);
    this.hideList();
  }

  private moveSelection(step: number): void {
    const count = this.m_searcher.getResults().getLength();
    if (!count) return;
    const wanted = this.m_list.getSelectedIndex() + step;
    const index = wanted < 0 ? count - 1 : wanted % count;
    this.m_list.setSelectedIndex(index, { scrollTo: true });
    this.getField().ariaActiveDescendantElement = this.m_list.getRow(index)!.get$Dom()[0];
    this.show(this.m_list.getSelectedItem()!);
  }

  private choose(result: SearcherResult): void {
    this.m_textInput.setText(result.getName());
    this.show(result);
    this.hideList();
  }

  private show(result: SearcherResult): void {
    const value = result.getValue();
    const type = result.getSearchType();
    if (type === ADDRESS) this.showAddress(value as IGeocoderResult, result.getName());
    else if (type === TRACKERS) this.showTracker(value as ITracker);
    else this.showView(type === POIS ? this.m_poiLayer : this.m_zoneLayer, value);
  }

  private showAddress(address: IGeocoderResult, name: string): void {
    const layer = this.m_googleMapControl?.getMarkerLayer();
    const { lat, lng } = address.getGeoPos() ?? {};
    const skin = 'searchResultMarkerView';
    layer?.removeAllMarkers();
    const marker = layer?.addMarker({ id: name, skin, dataModel: address, selected: true, lat, lng });
    if (!marker) return;
    marker.findJQ('#addressLabel').text(name);
    if (canAddPoi()) {
      const button = marker.ui('addPoiButton')!;
      button.setVisible(true);
      button.on('vclick', () => {
        addPoi(name, marker.getPos()!, this.m_poiLayer);
        layer!.removeMarker(marker);
      });
    }
    const [southWest, northEast] = [address.getViewportSouthwestPoint(), address.getViewportNortheastPoint()];
    if (southWest?.isValid() && northEast?.isValid()) marker.setBounds({ southWest, northEast });
    this.lookAt(marker);
  }

  /** Where one without a position is, nobody knows: an address that was found before is not its place. */
  private showTracker(tracker: ITracker): void {
    appDomain.app.setTracker(tracker);
    this.m_googleMapControl?.getMarkerLayer()?.removeAllMarkers();
    if (tracker.isHasPos()) this.m_googleMapControl?.getCamera()?.fitObject(tracker, true);
  }

  private showView(layer: ILayer | undefined, record: object): void {
    const view = findView(layer, record);
    view?.setIsSelected(true);
    if (view) this.lookAt(view, true);
  }

  /** If the map still followed a vehicle, it would soon be back there. */
  private lookAt(object: IGeoObject, zoom?: true): void {
    const camera = this.m_googleMapControl?.getCamera();
    camera?.clearWatch(true);
    camera?.fitObject(object, zoom);
  }
}

function renderResult(result: SearcherResult, $row: JQuery): void {
  const type = Strings.get('SEARCH_TYPE', result.getSearchType());
  $row.find('#icon').addClass(ICONS[result.getSearchType()]);
  $row.find('#name').text(result.getName());
  $row.find('#type').text(type).toggle(Boolean(type));
}

export type ISearchControl = SearchControl;
