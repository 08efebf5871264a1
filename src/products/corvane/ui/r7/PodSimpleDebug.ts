import type { Outcome } from '#core/base/Deferred';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import { Pod } from './Pod';

/** An engineer's page for the log of the tracker whose name stands in its header. */
export class PodSimpleDebug extends Pod {
  static {
    Classes.createClass(PodSimpleDebug, 'products.corvane.ui.PodSimpleDebug');
  }

  private readonly m_commandManager = appDomain.app.getR7CommandManager();

  override doActivate(move: PageMove): Outcome {
    WatchHelper.addWatch('getR7Device', this.m_commandManager, this.m_fillHeader);
    this.m_fillHeader();
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    WatchHelper.removeWatch('getR7Device', this.m_commandManager, this.m_fillHeader);
    super.doDeactivate();
  }

  private readonly m_fillHeader = (): void => {
    const name = this.m_commandManager.getR7Device()?.name;
    this.ui<Label>('header')!.setText(name ?? Strings.get('CONNECT_REMOTE_DEVICE'));
  };
}

export type IPodSimpleDebug = PodSimpleDebug;
