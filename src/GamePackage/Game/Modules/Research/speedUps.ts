/*
 * Shortens the running research by items, diamonds or videos. Whoever holds an item gets the item
 * window; otherwise the remaining time is priced in diamonds, and videos go through their own
 * daily count.
 */
import { ViewManager } from "#core";
import {
  DynamicConfigData,
  GameResType,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  MoneyType,
  RollTips,
} from "#game";

export const SPEED_UP_ITEM = { type: GameResType.Item, code: 51001 };

const DIAMONDS_A_MINUTE = 2;
/** The last seconds cost no diamonds: they pass while the player decides. */
const GRACE = 3;

const constants = () => DynamicConfigData.t_ResearchConst[0];

/**
 * The item's effect counts in minutes; without one an item is worth 60 seconds.
 */
export const secondsOfOne = () => 60 * (DynamicConfigData.t_item[SPEED_UP_ITEM.code].effect ?? 1);
/**
 * Rounds up: at 60 seconds an item, 61 seconds take 2.
 */
export const itemsFor = (seconds: number) => Math.ceil(seconds / secondsOfOne());
export const itemsHeld = () => ModelManager.PackModel.getItemsFromAllPackByCode(SPEED_UP_ITEM.code);
/**
 * Clamped at 0, because speedUpResearchByVideo compares with exactly 0.
 */
export const videosLeft = () => Math.max(0, constants().adTimes - ModelManager.ResearchModel.adTimes);

/** If the player has no items, returns the alert about paying with diamonds. */
export function speedUpResearch(then: () => void) {
  // On this path then isn't called, and nothing is returned.
  if (itemsHeld() > 0) return void ViewManager.open("ResearchSpeedView", KEEP_OPENER_VISIBLE);
  const { ResearchModel: model } = ModelManager;
  const seconds = Math.max(0, model.getTimeLeft() - GRACE);
  // Begun minutes count in full: 184 seconds left become 181, so 4 minutes and, at 2 a minute, 8
  // diamonds.
  const minutes = Math.ceil(seconds / 60);
  // A configured 0 also falls back to the default.
  const amount = constants().diamondCount || DIAMONDS_A_MINUTE;
  const price = { type: GameResType.Money, code: MoneyType.Diamond, amount };
  const confirm = () => model.reqReduceTime({ type: GameResType.Money, amount: minutes * amount }, then);
  const { research_costTip } = DynamicConfigData.Desc;
  return model.checkNeed(
    SPEED_UP_ITEM.code,
    minutes,
    price,
    confirm,
    "ResearchModel_btn_speed",
    false,
    research_costTip,
    false,
  );
}

export function speedUpResearchByVideo(then: () => void) {
  const { ResearchModel: model, PrivilegeModel } = ModelManager;
  const { research_noVideoTimes, research_noVideoTimes2 } = DynamicConfigData.Desc;
  if (videosLeft() === 0)
    return RollTips.show(PrivilegeModel.isRewardAd() ? research_noVideoTimes2 : research_noVideoTimes);
  model.reduceTimeByVideo(then);
}
