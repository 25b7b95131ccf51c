import { BaseModel, Scheduler } from "#core";
import { autoOpen, canAutoOpen, ModelManager, RollTips, textOf } from "#game";
import { RPCReq } from "#net";

/** Seconds. Rewards of the closed screen are shown first. */
const DELAY = 0.1;

/** Shows the results of duels that ended while the connection was lost, or that the player has left. */
export class UnseenDuelsModel extends BaseModel {
  private results: Pushes["Battle_DuelEnded"][] = [];

  Battle_DuelEnded(_event: string, end: Pushes["Battle_DuelEnded"]) {
    // At each login, the server sends unconfirmed results again.
    if (!end.id || this.results.every(({ id }) => id !== end.id)) this.results.push(end);
  }

  TransitionView_exit() {
    this.showNextResult();
  }

  view_close() {
    if (this.results.length > 0) Scheduler.scheduleOnce(DELAY, () => this.showNextResult());
  }

  /** Only on the home screen. */
  private showNextResult() {
    const end = ModelManager.LoginModel.hadEnterGame && canAutoOpen() ? this.results.shift() : undefined;
    if (!end) return;
    const { players, rewards, hasLeft, reason, id } = end;
    const note = textOf((reason as keyof Texts) ?? (hasLeft ? "duel_left" : "duel_unheard"));
    // Otherwise the server sends it again at each login.
    const confirmSeen = () => id && RPCReq.sendReliably("Battle_ReadDuelEnd", { id });
    if (players)
      autoOpen("ArenaResultView", { players, rewards, note }, () => this.results.unshift(end), confirmSeen);
    else {
      RollTips.show(note);
      confirmSeen();
    }
  }
}
