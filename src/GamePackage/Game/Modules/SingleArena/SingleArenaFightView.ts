import { BattleSingleArena } from "../Battle/Duel/BattleSingleArena";
import { duelWindowOf } from "../Battle/Duel/DuelWindow";

/** A duel of the single arena, fresh or watched again. */
export class SingleArenaFightView extends duelWindowOf("Arena/SingleArenaFightView") {
  override _initUI() {
    this.duel(this.ui.frame, "UI/Arena/arena_battle.jpg", BattleSingleArena);
  }

  battle_onAreanBattleWin() {
    this.end();
  }
}
