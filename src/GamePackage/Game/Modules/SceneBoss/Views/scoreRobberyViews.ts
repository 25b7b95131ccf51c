/*
 * Stages a duel between two players over part of a damage score and then shows how the score
 * moved. The duel window starts the fight as its UI is built, and the win event ends it and passes
 * the players and the outcome on to a request on the battle model. Once the model answers with the
 * amount, a delayed call opens the result window with that amount added on side 1 and taken off on
 * side 2. While it is open, the duel window is registered as `arenaView` on the battle model.
 */
import { LayerDepth, Scheduler, StringUtil, ViewManager } from "#core";
import { BigNumUtil, DynamicConfigData, displayName, ModelManager, showPlayerHead } from "#game";
import type { Part } from "#uikit";
import type { DuelOutcome } from "../../Battle/Duel/BattleDuel";
import { BattleSingleArena } from "../../Battle/Duel/BattleSingleArena";
import { duelWindowOf } from "../../Battle/Duel/DuelWindow";
import { resultWindowOf } from "../../Battle/ResultWindow";

interface Party {
  side: number;
  playerId: number;
  miniPlayer: Records["PPublic_MiniPlayerInfo"];
  /** Damage score before the duel. */
  pScore: number;
  /** Won or lost in the duel. */
  score?: number;
}

type Parties = Record<1 | 2, Party>;

/** Seconds. */
const RESULT_DELAY = 2;

/** A duel for part of another player's damage score. The robber is on the left. */
export class SceneBossPlunderParam extends BattleSingleArena {}

export class SceneBossPlunderView extends duelWindowOf("SceneBoss/SceneBossPlunderView") {
  declare _args: { battleInfo: Records["BattleInfo"]; players: Parties };

  /** The boss or the hero may fall while the window is still loading. */
  override _enter() {
    for (const event of ["SceneBoss_SyncBossDead", "SceneBossbattle_Lose"])
      this.addEventListener(event, this);
  }

  override _initUI() {
    ModelManager.SceneBossMainModel.battleModel.arenaView = this;
    this.duel(this.ui.frame, SceneBossPlunderParam);
  }

  battle_onAreanBattleWin(_event: string, outcome: DuelOutcome) {
    const { players } = this._args;
    // The callback holds the players itself, so it needs nothing from this window, which is closed
    // by the time it runs.
    this.end(outcome, () => reportResult(players, outcome.win));
  }

  /** The scores can't be robbed any more, and the rewards are shown. */
  SceneBoss_SyncBossDead(_event: string, { bossIndex }: Pushes["SceneBoss_SyncBossDead"]) {
    // The push names one boss. The death of a different one leaves the duel running.
    if (bossIndex === ModelManager.SceneBossMainModel.battleModel.bossId) this.closeView();
  }

  SceneBossbattle_Lose() {
    this.closeView();
  }

  override _exit() {
    const { battleModel } = ModelManager.SceneBossMainModel;
    // Clears the entry only if it is still this window, so that a later window that has registered
    // itself keeps its place.
    if (battleModel.arenaView === this) battleModel.arenaView = undefined;
  }
}

/** Continues after the window has closed. */
function reportResult({ 1: own, 2: other }: Parties, win: boolean) {
  // An answer of 500 gives side 1 a score of 500 and side 2 one of -500. With 0, side 2 gets -0,
  // which doesn't count as below zero and so is drawn without a minus.
  ModelManager.SceneBossMainModel.battleModel.reqPlunderResult(win, (hurt) =>
    Scheduler.scheduleOnce(RESULT_DELAY, () =>
      ViewManager.open("SceneBossPlunderResultView", {
        hurt,
        win,
        players: { 1: { ...own, score: hurt }, 2: { ...other, score: -hurt } },
      }),
    ),
  );
}

/** How much of the damage score one player has taken from the other. */
export class SceneBossPlunderResultView extends resultWindowOf("SceneBoss/SceneBossPlunderResultView") {
  override _rootDepth = LayerDepth.PopWindow;
  declare _args: { hurt: number; win: boolean; players: Parties };

  override _initUI() {
    const { win: sheet } = this.ui;
    const { win, hurt, players } = this._args;
    sheet.setPages({ winCtrl: win ? "won" : "lost" });
    sheet.ui.frame.setPages({ outcome: win ? "won" : "lost" });
    const { side1, side2, txt_num1, txt_num2 } = sheet.ui;
    drawSide(players[1], side1.ui.heroCell1, side1.ui.txt_playerName1, txt_num1);
    drawSide(players[2], side2.ui.heroCell2, side2.ui.txt_playerName2, txt_num2);
    sheet.ui.btn_ok.addClickListener(() => this.closeView());
    this.playOutcome(sheet.ui.frame);
    // A duel can be won and still bring nothing, so this depends on the amount and not on `win`.
    if (hurt > 0) sheet.play("taken");
  }
}

function drawSide(
  { miniPlayer, pScore, score = 0 }: Party,
  head: Part<"UIPublic/PlayerCell">,
  name: { text: string },
  amount: { text: string },
) {
  const { arena_score1, arena_score2 } = DynamicConfigData.Desc;
  showPlayerHead(head, { miniPlayer });
  name.text = displayName(miniPlayer);
  // The sign is put in front of the formatted absolute value. A score of 500 is passed on as "+"
  // and the text for 500, and -500 as an empty sign and "-" joined to that text. A score of 0 or
  // none at all takes the second format and shows neither sign.
  const change = (score < 0 ? "-" : "") + BigNumUtil.bigToStr(Math.abs(score));
  amount.text = StringUtil.format(
    score > 0 ? arena_score1 : arena_score2,
    BigNumUtil.bigToStr(pScore),
    score > 0 ? "+" : "",
    change,
  );
}
