import { LayerDepth, ViewManager } from "#core";
import type { Point } from "#engine";
import {
  DynamicConfigData,
  GameResType,
  IconFlyUtil,
  ModelManager,
  MoneyType,
  RollTips,
  VideoPurpose,
  watchVideo,
} from "#game";

export type IncomeItem = Records["ResEntry"];

/** `equipAutoRefine` is stamina. Fields that are missing or empty weren't paid. */
export interface Income {
  coin: string;
  equipAutoRefine: string;
  items?: IncomeItem[];
}

const FLYING_COINS = 10;

/** Money first. */
export function sortRewards(items: readonly IncomeItem[]) {
  const quality = ({ code }: IncomeItem) => DynamicConfigData.t_item[code]?.color ?? 0;
  return items.toSorted((a, b) => a.type - b.type || quality(b) - quality(a) || a.code - b.code);
}

/** Shows no video, for players with the card that replaces videos. If `from` is given, coins fly from there. */
export const claimVideoIncome = (from?: Point) => earnIncome((onWatched) => onWatched(), from);

export const watchForIncome = (from: Point | undefined, onPaid: () => void) =>
  earnIncome((onWatched) => watchVideo(VideoPurpose.IdleIncome, onWatched), from, onPaid);

function earnIncome(play: (onWatched: () => void) => void, from?: Point, onPaid?: () => void) {
  ModelManager.ChapterModel.earnVideoIncome(play, ({ coin, rewards = [] }) => {
    if (from) IconFlyUtil.flyGold(FLYING_COINS, from, 0, ViewManager.getParentLayer(LayerDepth.Tips));
    RollTips.showReward([...rewards, { type: GameResType.Money, code: MoneyType.Gold, amount: coin }]);
    onPaid?.();
  });
}
