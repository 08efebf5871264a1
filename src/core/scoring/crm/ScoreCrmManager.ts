import { Classes } from '#core/system/Classes';
import { BaseDriverScoreManager } from './BaseDriverScoreManager';
import { ScoreCrm } from './ScoreCrm';
import type { ScoreDetailsCrm } from './ScoreDetailsCrm';

/** Has the driver's score as the account service tells it. */
export class ScoreCrmManager extends BaseDriverScoreManager<ScoreDetailsCrm, ScoreCrm> {
  static {
    Classes.createClass(ScoreCrmManager, 'core.scoring.crm.ScoreCrmManager');
  }

  constructor() {
    super(new ScoreCrm());
  }
}

export type IScoreCrmManager = ScoreCrmManager;
