/*
 * Registers the event views and states, for each activity number, which view, model and data serve
 * it. Three small builders make these entries, one each for tasks, packs and shops, so that
 * activities of one kind differ only in what is passed in. Activities that share a view and a
 * model are told apart by their actType.
 */
import {
  ActivityType,
  ActPrayLotteryBigRewardView,
  ActPrayLotteryRewardView,
  GamePlayType,
  registerFeature,
} from "#game";
import { ActLoginView } from "./ActLoginView";
import {
  ActPrayLotteryGiftModel,
  ActPrayLotteryShopModel,
  ActPrayLotteryTaskModel,
} from "./taskGiftShopModels";
import { ActPrayLotteryGiftView, ActPrayLotteryTaskView, ActShopView } from "./taskGiftShopViews";

/**
 * The builders below refer to views by name, and tasks and packs take that name as a plain string.
 * After renaming a view, change the names there too.
 */
const views = {
  ActLoginView,
  ActPrayLotteryRewardView,
  ActPrayLotteryBigRewardView,
  ActPrayLotteryTaskView,
  ActPrayLotteryGiftView,
  ActShopView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

/**
 * Takes the place of a game play type for packs and shops, whose models count purchases by article
 * id instead of reading task records.
 */
const NO_RECORDS = -1;

/**
 * The view is a parameter because two views share this model: 900 and 901 open ActTaskView, 902
 * and 903 open ActPrayLotteryTaskView.
 */
const tasks = (view: string, actType: ActivityType, gamePlayType: GamePlayType) => ({
  view,
  actType,
  gamePlayType,
  model: ActPrayLotteryTaskModel,
  dataName: "activityTask",
});
const packs = (view: string, actType: ActivityType) => ({
  view,
  actType,
  gamePlayType: NO_RECORDS,
  model: ActPrayLotteryGiftModel,
  dataName: "activityGift",
});
const shop = (actType: ActivityType) => ({
  view: "ActShopView",
  actType,
  gamePlayType: NO_RECORDS,
  model: ActPrayLotteryShopModel,
  dataName: "festivalShop",
});

registerFeature({
  views,
  activities: {
    900: tasks("ActTaskView", ActivityType.ActivityTask1, GamePlayType.ActivityTask1),
    901: tasks("ActTaskView", ActivityType.ActivityTask2, GamePlayType.ActivityTask2),
    902: tasks("ActPrayLotteryTaskView", ActivityType.ActivityTask3, GamePlayType.ActivityTask3),
    903: tasks("ActPrayLotteryTaskView", ActivityType.ActivityTask4, GamePlayType.ActivityTask4),
    1001: packs("ActGiftView", ActivityType.ActivityGift1),
    1002: packs("ActGiftView", ActivityType.ActivityGift2),
    1003: packs("ActPrayLotteryGiftView", ActivityType.ActivityGift3),
    1004: packs("ActPrayLotteryGiftView", ActivityType.ActivityGift4),
    1101: shop(ActivityType.PrayShop1),
    1102: shop(ActivityType.PrayShop2),
    1103: shop(ActivityType.FestivalShop1),
    1104: shop(ActivityType.FestivalShop2),
  },
});
