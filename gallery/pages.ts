// The gallery shows this page in a frame: two containers can not share one history.
import $ from 'jquery';
import '../src/products/corvane/skins/styles/index.css';
import '../src/products/corvane/skins/styles/later.css';
import '#core/resources/defaultStrings';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import '#core/ui/common/extended/index';
import type { PageContainer2 } from '#core/ui/common/extended/PageContainer2';
import '#core/ui/common/Label';
import '#core/ui/common/ListRow';
import '#core/ui/common/Page';
import '#core/ui/common/Scroll';
import { UIFactory } from '#core/ui/common/UIFactory';

import.meta.glob('../src/core/ui/common/*.html', { eager: true });

const $body = $(document.body);
const [pages] = UIFactory.createControls(UIFactory.prepareUI($body)) as [PageContainer2];

/** As wide as half a tablet there is room for several pages. */
function fit(): void {
  const pageId = pages.getActivePageId();
  pages.setPageMode(innerWidth < 600 ? 'compact' : 'full');
  if (!pages.getActivePageId()) pages.setActivePageId(pageId);
}

fit();
addEventListener('resize', fit);
$body.on('vclick', '[data-opens]', ({ currentTarget }) => pages.setActivePageId(currentTarget.dataset.opens));
