import { Scheduler, ViewManager } from "#core";
import { ModelManager } from "#game";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { BattleSingleArena } from "../Battle/Duel/BattleSingleArena";
import { duelWindowOf } from "../Battle/Duel/DuelWindow";

/** Seconds after which the result covers the board. */
const RESULT = 2;

/** A duel of the contest between servers: a challenge, a positioning match, or one that is watched again. */
export class CrossQualifyingFightView extends duelWindowOf("Arena/SingleArenaFightView") {
  override _initUI() {
    this.duel(this.ui.frame, "UI/Arena/arena_battle2.jpg", BattleSingleArena);
  }

  battle_onAreanBattleWin(_event: string, outcome: DuelOutcome) {
    this.end(() => report(outcome));
  }
}

/** Goes on when the window has closed. */
function report(outcome: DuelOutcome) {
  ModelManager.CrossQualifyingModel.reqEndChallenge(outcome, (players, rewards) =>
    Scheduler.scheduleOnce(RESULT, () =>
      ViewManager.open("ArenaResultView", { players, win: outcome.win, rewards }),
    ),
  );
}
