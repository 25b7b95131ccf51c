/*
 * Fills the shared duel history, rank reward and ticket windows with the single arena's data. The
 * base classes call for the values, and these subclasses answer from `ArenaModel` and the config
 * tables, so they keep no duel state of their own. Requests go through the model too, with the
 * callback handed on to it.
 */
import { DynamicConfigData, drawHead, ModelManager, nameText, RankType, TimeLib } from "#game";
import { type DuelHistory, LAST_CALL } from "../Arena/ArenaModel";
import {
  changeText,
  type DuelRecord,
  DuelRecords,
  hasWon,
  type Parties,
  type Row,
} from "../Arena/DuelRecords";
import { RankRewards } from "../Arena/RankRewards";
import { TicketChooser } from "../Arena/TicketChooser";

/** Tells whom the player has met, and how long ago. */
export class SingleArenaRecordView extends DuelRecords {
  protected override readonly design = "DuelRecord";

  protected load(show: (reply: DuelHistory) => void) {
    ModelManager.ArenaModel.reqSingleRecords(show);
  }

  protected override drawParties(row: Row, [own, other]: Parties, { sec }: DuelRecord) {
    // The outcome and the score change are the player's own, while the head and the name are the
    // opponent's.
    row.turn({ winCtrl: hasWon(own) ? "won" : "lost" });
    drawHead(row.ui.heroCell2, other);
    row.ui.txt_playerName2.text = nameText(other);
    row.ui.txt_num2.text = changeText(own);
    row.ui.txt_time.text = TimeLib.ago(sec);
  }
}

export class SingleArenaRankRewardView extends RankRewards {
  protected readonly board = RankType.SingleArena;

  protected get place() {
    return ModelManager.ArenaModel.mySingleRank;
  }

  protected get bands() {
    // Relies on the table's order: its first entry holds the daily bands and its second the
    // season's.
    const [daily, season] = Object.values(DynamicConfigData.SingleArenaReward).map((bands) =>
      Object.values(bands),
    );
    return { daily, season };
  }

  protected get ends() {
    // Both times lie `LAST_CALL` before the actual change of day or season.
    return {
      daily: TimeLib.getNextCrossTime() - LAST_CALL,
      season: ModelManager.ArenaModel.singleNextTime - LAST_CALL,
    };
  }
}

export class SingleArenaBuyItemView extends TicketChooser {
  /**
   * Ticket and purchases are read once, when the view is created; `bought` asks the model each
   * time, so it follows new purchases.
   */
  protected readonly ticket = ModelManager.ArenaModel.singleTicket;
  protected readonly purchases = Object.values(DynamicConfigData.SingleArenaPurchase);

  protected get bought() {
    return ModelManager.ArenaModel.singleBuyTimes;
  }

  protected order(num: number, onDone: () => void) {
    ModelManager.ArenaModel.reqBuySingleTimes(num, onDone);
  }
}
