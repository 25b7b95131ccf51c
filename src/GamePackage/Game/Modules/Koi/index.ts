/*
 * Registers the lamp-pond event with the game: its model, its windows and the activity entry that
 * ties them to `KOI_MODULE`. It also adds the event's button to the home screen. Importing it is
 * enough, as all of this runs at load time.
 */
import { ActivityType, eventButton, GamePlayType, homeButtons, registerFeature } from "#game";
import { KoiLotteryView } from "./KoiLotteryView";
import { KoiModel } from "./KoiModel";
import {
  ActTreasureGiftView_koi,
  ActTreasureTaskView_koi,
  KoiBigRewardSelView,
  KoiLotteryOddsView,
  KoiPreviewView,
  KoiRankView,
  KoiRewardView,
} from "./lampPondWindows";
import { KOI_MODULE } from "./sharedWithServer";

const views = {
  KoiLotteryView,
  KoiBigRewardSelView,
  KoiLotteryOddsView,
  KoiRankView,
  KoiRewardView,
  KoiPreviewView,
  ActTreasureTaskView_koi,
  ActTreasureGiftView_koi,
};

declare global {
  // Derived from `views`, so a window added to that object gets its type here as well.
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { KoiModel },
  views,
  activities: {
    [KOI_MODULE]: {
      view: "KoiLotteryView",
      actType: ActivityType.KoiDraw,
      gamePlayType: GamePlayType.KoiDraw,
      model: KoiModel,
      dataName: "koiDraw",
      configEx: "Koi",
      viewEx: "",
      preview: "KoiPreviewView",
    },
  },
});

homeButtons.push(eventButton(KOI_MODULE, ActivityType.KoiDraw, { place: "passing" }));
