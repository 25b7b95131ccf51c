/*
 * Draws the bounty boss's row in the dungeon list and opens its window. The best player is shown
 * from the model at once and again after the reply.
 */
import { ViewManager } from "#core";
import { DynamicConfigData, displayName, ModelManager, showPlayer } from "#game";
import type { CopyEntry } from "../Copy/Page/copyEntries";
import { hoursText } from "./bountyBossTexts";

const FIGURE_SCALE = 0.18;

export const bountyBossDungeonEntry: CopyEntry = {
  draw(row) {
    const { OfferRewardBossModel: model } = ModelManager;
    const { Desc } = DynamicConfigData;
    const { txt_lvName, txt_lv, txtbest, roleModel } = row.ui;
    const { caption, hours } = hoursText();
    const showBest = () => {
      // The reply may come when the row is gone or shows another dungeon, which must not be drawn
      // over.
      if (!row.isValid || row.pageOf("typeCtrl") !== "offer") return;
      txtbest.text = Desc.Offer_Best_Tip1 + (displayName(model.bestData) || Desc.Offer_Rank_Tip1);
      showPlayer(roleModel, model.bestData, FIGURE_SCALE);
    };
    // Has to precede showBest, which does nothing on another page.
    row.setPages({ typeCtrl: "offer" });
    txt_lvName.text = caption;
    txt_lv.text = hours;
    showBest();
    model.reqGetInfo(showBest);
  },
  enter: () => ViewManager.open("OfferEnterView"),
};
