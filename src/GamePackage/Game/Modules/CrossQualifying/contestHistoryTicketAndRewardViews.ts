/*
 * Provides the contest's smaller windows: past duels, the purchase of challenges, a newly reached
 * tier and the rewards. The first three only supply data and texts to base classes from the arena,
 * while the reward window draws itself. They take the player's state from `CrossQualifyingModel`
 * and send their requests through it.
 */
import { LayerDepth, type Steps } from "#core";
import { BindManager, DynamicConfigData, ItemCell, ModelManager, windowOf } from "#game";
import type { StepwiseScreenBuilder } from "#uikit";
import type { DuelHistory } from "../Arena/ArenaModel";
import { BuyTicketsWindow } from "../Arena/BuyTicketsWindow";
import { DuelRecordsWindow } from "../Arena/DuelRecordsWindow";
import { RankTierRevealWindow } from "../Arena/RankTierRevealWindow";

export class CqRecordView extends DuelRecordsWindow {
  protected load(show: (reply: DuelHistory) => void) {
    ModelManager.CrossQualifyingModel.reqRecords(show);
  }
}

export class CqBuyItemView extends BuyTicketsWindow {
  protected override readonly place = "UI/Arena/maskedDuel.png";
  protected readonly ticket = DynamicConfigData.t_CrossQualifyingConst[0].itemId;
  protected readonly purchases = Object.values(DynamicConfigData.t_CQPurchase);

  /**
   * A getter, because the count changes with each purchase while the window is open.
   */
  protected get bought() {
    return ModelManager.CrossQualifyingModel.getBuyTimes();
  }

  /** On a new day, the first ticket is cheap again. */
  cq_status_changed() {
    this.money_change();
  }

  protected order(num: number, onDone: () => void) {
    ModelManager.CrossQualifyingModel.reqBuyTimes(num, onDone);
  }
}

/** The rank tier reached in the last stage. */
export class CqTipsView extends RankTierRevealWindow {
  override _initUI() {
    const dan = ModelManager.CrossQualifyingModel.getMatchDan();
    this.ui.txt_title.text = DynamicConfigData.Desc.crossArena_newDan;
    // The tier must have a row in the table, since there is no fallback here.
    this.reveal(dan, DynamicConfigData.t_CrossQualifying[dan].danName);
  }
}

/** For a stage, by rank tier. */
export class CqRewardView extends windowOf("Arena/CqRewardView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;

  protected override *prepare(parts: StepwiseScreenBuilder): Steps {
    yield* super.prepare(parts);
    // One row per tier, the same number that `_initUI` fills into the list.
    yield* parts.prepareRows("Arena/DanReward", Object.keys(DynamicConfigData.t_CrossQualifying).length);
  }

  override _initUI() {
    const { own, wall } = this.ui;
    const { rewardDan: dan } = ModelManager.CrossQualifyingModel;
    // `rewardDan` is undefined for a player who isn't placed and has no tier yet; they get an
    // empty reward list.
    own.setPages({ noRank: dan ? "placed" : "new" });
    BindManager.bindCrossQualifyingTitle(own.ui.scoreIcon).setData(dan);
    ItemCell.fill(own.ui.list_rewardDaily, dan ? DynamicConfigData.t_CrossQualifying[dan].reward : []);
    // Whole-number keys come in ascending order, so the highest tier ends up on top.
    // `Object.values` makes a new array, so reversing it leaves the table alone.
    wall.ui.list_daily.fill(Object.values(DynamicConfigData.t_CrossQualifying).reverse(), ({ ui }, row) => {
      BindManager.bindCrossQualifyingTitle(ui.arenaTitle).setData(row.dan);
      ItemCell.fill(ui.list_reward, row.reward);
    });
  }
}
