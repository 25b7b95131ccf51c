import { DynamicConfigData, ModelManager, TimeLib } from "#game";
import { RPCReq } from "#net";
import { DuelRecords } from "../Arena/DuelRecords";
import { RankRewards } from "../Arena/RankRewards";
import { TicketChooser } from "../Arena/TicketChooser";

export class SingleArenaRecordView extends DuelRecords {
  protected load(show: (reply: { records?: Records["DuelRecord"][] }) => void) {
    RPCReq.send("SingleArena_QueryBattleRecord", {}, show);
  }
}

/** Seconds before a settling from which one can't count on another fight. */
const LAST_CALL = 1800;

export class SingleArenaRankRewardView extends RankRewards {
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
  protected readonly bought = ModelManager.ArenaModel.singleBuyTimes;
  protected readonly purchases = Object.values(DynamicConfigData.SingleArenaPurchase);

  protected order(num: number, onDone: () => void) {
    RPCReq.purchase("SingleArena_BuyTimes", { curTimes: this.bought + 1, num }, ({ buyTimes }) => {
      ModelManager.ArenaModel.singleBuyTimes = buyTimes;
      onDone();
    });
  }
}
