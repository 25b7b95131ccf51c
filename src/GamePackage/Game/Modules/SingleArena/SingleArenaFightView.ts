import { Dispatcher } from "#core";
import { BindManager, ModelManager } from "#game";
import { showResult } from "../Arena/ArenaResultView";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { BattleSingleArena } from "../Battle/Duel/BattleSingleArena";
import { duelWindowOf } from "../Battle/Duel/DuelWindow";

/** A duel in the server's own arena, or its replay. */
export class SingleArenaFightView extends duelWindowOf("Arena/SingleArenaFightView") {
  override _initUI() {
    this.duel(this.ui.frame, BattleSingleArena);
    BindManager.bindMainUIChat(this.ui.MainUIChat);
  }

  battle_onAreanBattleWin(_event: string, outcome: DuelOutcome) {
    this.end(outcome, () => report(outcome));
  }
}

/** Reports the arena duel and shows its result. This continues after the window has closed. */
function report(outcome: DuelOutcome) {
  const { ArenaModel } = ModelManager;
  const before = ArenaModel.mySingleRank;
  ArenaModel.reqEndSingleChallenge(outcome, (players, rewards) => {
    Dispatcher.dispatchEvent("arena_updateRank");
    showResult({ players, win: outcome.win, rewards }, () => [before, ArenaModel.mySingleRank]);
  });
}
