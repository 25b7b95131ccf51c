/*
 * Shows a duel of the cross-server contest and hands its outcome to the model, which reports it to
 * the server. After a challenge, the reply opens a result window with the player's place before
 * and after.
 */
import { BindManager, ModelManager } from "#game";
import { showResult } from "../Arena/ArenaResultView";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { BattleSingleArena } from "../Battle/Duel/BattleSingleArena";
import { duelWindowOf } from "../Battle/Duel/DuelWindow";

/** A challenge, a positioning match, or a replay. */
export class CrossQualifyingFightView extends duelWindowOf("Arena/SingleArenaFightView") {
  protected override backgroundPath = "UI/Arena/arena_battle2.jpg";

  override _initUI() {
    this.duel(this.ui.frame, BattleSingleArena);
    BindManager.bindMainUIChat(this.ui.MainUIChat);
  }

  battle_onAreanBattleWin(_event: string, outcome: DuelOutcome) {
    this.end(outcome, () => report(outcome));
  }
}

/** This continues after the window has closed. */
function report(outcome: DuelOutcome) {
  const { CrossQualifyingModel: model } = ModelManager;
  // Copied now, because the model reloads the group only after the callback; the function below
  // reads the new place when it is called.
  const before = model.place;
  model.reqEndChallenge(outcome, (players, rewards) =>
    showResult({ players, win: outcome.win, rewards }, () => [before, model.place]),
  );
}
