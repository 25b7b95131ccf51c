import { ActivityType, eventButton, GamePlayType, homeButtons, registerFeature } from "#game";
import { ActPrayLotteryModel } from "./ActPrayLotteryModel";
import { ActPrayLotteryView } from "./ActPrayLotteryView";
import { ActPrayChoseView, ActPrayLotteryRateView } from "./wishAndOddsViews";

const views = { ActPrayLotteryView, ActPrayChoseView, ActPrayLotteryRateView };

declare global {
  interface Views extends Instances<typeof views> {}
}

const lottery = (actType: ActivityType, gamePlayType: GamePlayType) => ({
  view: "ActPrayLotteryView",
  actType,
  gamePlayType,
  model: ActPrayLotteryModel,
  dataName: "prayLottery",
  configEx: "Recruit",
  viewEx: "",
});

registerFeature({
  models: { ActPrayLotteryModel },
  views,
  activities: {
    129: lottery(ActivityType.PrayLottery1, GamePlayType.PrayLottery1),
    130: lottery(ActivityType.PrayLottery2, GamePlayType.PrayLottery2),
  },
});

homeButtons.push(eventButton(129, ActivityType.PrayLottery1), eventButton(130, ActivityType.PrayLottery2));
