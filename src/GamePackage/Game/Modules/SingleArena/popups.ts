import { DynamicConfigData, ModelManager, RankType, TimeLib } from "#game";
import { type DuelHistory, LAST_CALL } from "../Arena/ArenaModel";
import { DuelRecords } from "../Arena/DuelRecords";
import { RankRewards } from "../Arena/RankRewards";
import { TicketChooser } from "../Arena/TicketChooser";

export class SingleArenaRecordView extends DuelRecords {
  protected load(show: (reply: DuelHistory) => void) {
    ModelManager.ArenaModel.reqSingleRecords(show);
  }
}

export class SingleArenaRankRewardView extends RankRewards {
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

  protected get ends() {
    return {
      daily: TimeLib.getNextCrossTime() - LAST_CALL,
      season: ModelManager.ArenaModel.singleNextTime - LAST_CALL,
    };
  }
}

export class SingleArenaBuyItemView extends TicketChooser {
  protected readonly ticket = ModelManager.ArenaModel.singleTicket;
  protected readonly purchases = Object.values(DynamicConfigData.SingleArenaPurchase);

  protected get bought() {
    return ModelManager.ArenaModel.singleBuyTimes;
  }

  protected order(num: number, onDone: () => void) {
    ModelManager.ArenaModel.reqBuySingleTimes(num, onDone);
  }
}
