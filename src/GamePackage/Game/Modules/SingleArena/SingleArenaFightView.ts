/*
 * Plays an arena duel in the window's frame, with the chat beside it. When a battle reports its
 * outcome, the outcome goes to `end`, together with the step that settles the duel through
 * ArenaModel.
 */
import { BindManager, ModelManager, RankType } from "#game";
import { reportRankedDuel } from "../Arena/ArenaResultView";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { BattleSingleArena } from "../Battle/Duel/BattleSingleArena";
import { duelWindowOf } from "../Battle/Duel/DuelWindow";

/** A duel or its replay. */
export class SingleArenaFightView extends duelWindowOf("Arena/SingleArenaFightView") {
  override _initUI() {
    this.duel(this.ui.frame, BattleSingleArena);
    BindManager.bindMainUIChat(this.ui.MainUIChat);
  }

  /**
   * The event comes for defeats too; `outcome.win` tells which it was. The report is passed as a
   * function, so nothing is requested until `end` calls it.
   */
  battle_onAreanBattleWin(_event: string, outcome: DuelOutcome) {
    this.end(outcome, () =>
      reportRankedDuel(RankType.SingleArena, outcome.win, (onPaid) =>
        ModelManager.ArenaModel.reqEndSingleChallenge(outcome, onPaid),
      ),
    );
  }
}
