/*
 * Registers the festival's windows and models and ties each activity number to the window, model
 * and data it uses. Activities that come in several editions are built by small helpers, which fix
 * what the editions share and take the type as a parameter. At the end, the three festivals also
 * get buttons on the home screen.
 */
import { ActivityType, eventButton, GamePlayType, homeButtons, registerFeature } from "#game";
import { ActEggRateView, ActEggView } from "./ActEggView";
import { ActFestivalEggModel } from "./ActFestivalEggModel";
import { ActFestivalModel } from "./ActFestivalModel";
import { ActLoginRewardModel } from "./ActLoginRewardModel";
import { ActLoginRewardView } from "./ActLoginRewardView";
import { ActMainView } from "./ActMainView";
import { ActOpenTreasureModel } from "./ActOpenTreasureModel";
import { ActOpenTreasureRateView, ActOpenTreasureView, ActTreasureAutoView } from "./ActOpenTreasureView";
import { ActOrderModel } from "./ActOrderModel";
import { ActOrderView } from "./ActOrderView";
import { ActGiftView, ActTaskView } from "./taskAndGiftViews";

const views = {
  ActMainView,
  ActGiftView,
  ActTaskView,
  ActLoginRewardView,
  ActOrderView,
  ActEggView,
  ActEggRateView,
  ActOpenTreasureView,
  ActOpenTreasureRateView,
  ActTreasureAutoView,
};

/**
 * Derived from `views`, so a window added there gets its global type without a second declaration.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

/**
 * Stands in `gamePlayType` for activities without a `GamePlayType`; of those below, only the egg
 * games have one.
 */
const NO_RECORDS = -1;

const festival = (actType: ActivityType) => ({
  view: "ActMainView",
  actType,
  gamePlayType: NO_RECORDS,
  model: ActFestivalModel,
});
const pass = (actType: ActivityType) => ({
  view: "ActOrderView",
  actType,
  gamePlayType: NO_RECORDS,
  model: ActOrderModel,
  dataName: "festivalWarOrder",
});
/**
 * Both egg games share window, model and data name, so the two types are all that tells them
 * apart.
 */
const eggs = (actType: ActivityType, gamePlayType: GamePlayType) => ({
  view: "ActEggView",
  actType,
  gamePlayType,
  model: ActFestivalEggModel,
  dataName: "eggLottery",
});

registerFeature({
  models: { ActFestivalModel },
  views,
  activities: {
    119: {
      view: "ActLoginRewardView",
      actType: ActivityType.LoginReward,
      gamePlayType: NO_RECORDS,
      model: ActLoginRewardModel,
      dataName: "loginReward",
    },
    120: {
      view: "ActOpenTreasureView",
      actType: ActivityType.BoxLottery,
      gamePlayType: NO_RECORDS,
      model: ActOpenTreasureModel,
      dataName: "boxLottery",
    },
    127: festival(ActivityType.FestivalAct1),
    128: festival(ActivityType.FestivalAct2),
    156: festival(ActivityType.FestivalAct3),
    1201: eggs(ActivityType.EggLottery1, GamePlayType.EggLottery1),
    1202: eggs(ActivityType.EggLottery2, GamePlayType.EggLottery2),
    1203: pass(ActivityType.FestivalWarOrder1),
    1204: pass(ActivityType.FestivalWarOrder2),
  },
});

// These numbers repeat the keys under which the festivals are registered above, so change them
// together.
homeButtons.push(
  eventButton(127, ActivityType.FestivalAct1),
  eventButton(128, ActivityType.FestivalAct2),
  eventButton(156, ActivityType.FestivalAct3),
);
