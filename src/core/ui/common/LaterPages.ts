import $ from 'jquery';
import { Deferred, type Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { loadModule } from '#core/system/loadModule';
import { after, cancel } from '#platform/clock';
import type { BaseUIControl } from './BaseUIControl';
import { IPage } from './IPage';
import type { IUIManager } from './IUIManager';
import { UIFactory } from './UIFactory';

/** The templates of the start page whose content takes their place later. */
const DECLARATIONS = 'template[data-later]';

/** How long the download may take, in milliseconds: nobody hears whether more of it comes on a slow connection. */
const TIMEOUT = 120_000;

/**
 * The pages behind the entrance. Their module follows when the first page stands, so that nobody waits for
 * them before he can sign in; then they are built one by one, beside whatever the user does.
 */
export class LaterPages {
  private m_built?: Deferred<[], []>;

  constructor(
    private readonly m_uiManager: IUIManager,
    private readonly m_onBuilt: (control: BaseUIControl) => void,
  ) {}

  /** Resolved when all pages stand. After a failure the next call tries again. */
  load(): Outcome<[], []> {
    if (this.m_built && this.m_built.state() !== 'rejected') return this.m_built.promise();
    const built = new Deferred<[], []>();
    this.m_built = built;
    const fail = () => built.reject();
    const timer = after(TIMEOUT, fail);
    const onLoaded = () => {
      cancel(timer);
      if (this.m_built === built) this.build(built);
    };
    loadModule('later', 'src/later', onLoaded, fail);
    return built.promise();
  }

  /** Each page in a task of its own: a phone takes some milliseconds for one, and its user is typing. */
  private build(built: Deferred<[], []>): void {
    const [template] = $<HTMLTemplateElement>(DECLARATIONS).get();
    const declaration = template?.content.firstElementChild;
    if (!template) {
      built.resolve();
      return;
    }
    if (declaration) {
      template.before(declaration);
      const control = UIFactory.createControl($(declaration as HTMLElement), this.m_uiManager);
      if (Classes.is(control, IPage)) this.m_uiManager.findPageContainer()?.addPage(control);
      if (control) this.m_onBuilt(control);
    } else template.remove();
    after(0, () => this.build(built));
  }
}
