import { DynamicConfigData, ModelManager, RankType, TimeLib } from "#game";
import { CLOSED_BEFORE_SETTLING_SECONDS, type DuelHistory } from "../Arena/ArenaModel";
import { BuyTicketsWindow } from "../Arena/BuyTicketsWindow";
import { DuelRecordsWindow } from "../Arena/DuelRecordsWindow";
import { RankRewardsWindow } from "../Arena/RankRewardsWindow";

export class SingleArenaRecordView extends DuelRecordsWindow {
  protected load(show: (reply: DuelHistory) => void) {
    ModelManager.ArenaModel.reqSingleRecords(show);
  }
}

export class SingleArenaRankRewardView extends RankRewardsWindow {
  protected readonly board = RankType.SingleArena;

  protected get place() {
    return ModelManager.ArenaModel.mySingleRank;
  }

  protected get bands() {
    const [daily, season] = Object.values(DynamicConfigData.SingleArenaReward).map((bands) =>
      Object.values(bands),
    );
    return { daily, season };
  }

  /**
   * Both countdowns end half an hour before midnight. At the end of a season the fights end then, too; on other days
   * players can fight until 23:59.
   */
  protected get ends() {
    return {
      daily: TimeLib.getNextCrossTime() - CLOSED_BEFORE_SETTLING_SECONDS,
      season: ModelManager.ArenaModel.singleNextTime - CLOSED_BEFORE_SETTLING_SECONDS,
    };
  }
}

export class SingleArenaBuyItemView extends BuyTicketsWindow {
  protected override readonly place = "UI/SingleArena/duel.png";
  protected readonly ticket = ModelManager.ArenaModel.singleTicket;
  protected readonly purchases = Object.values(DynamicConfigData.SingleArenaPurchase);

  protected get bought() {
    return ModelManager.ArenaModel.singleBuyTimes;
  }

  /** On a new day, the first ticket is cheap again. */
  ArenaView_update() {
    this.money_change();
  }

  protected order(num: number, onDone: () => void) {
    ModelManager.ArenaModel.reqBuySingleTimes(num, onDone);
  }
}
