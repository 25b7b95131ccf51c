import { Scheduler, type View, ViewManager } from "#core";
import { RPCReq } from "#net";
import { DuelWindow } from "./Duel/DuelWindow";
import { FightWindow } from "./FightWindow";
import { ResultWindow } from "./ResultWindow";

/** Seconds after the reply to the duel's report. The duel's window closes shortly before. */
const RESULT_DELAY = 2;
/** If a fight's result hasn't opened after so many seconds, there is none. */
const NO_RESULT = 3;

export const isFight = (view: View) =>
  view instanceof FightWindow || (view instanceof DuelWindow && view.isUndecided);

export const isFighting = () =>
  RPCReq.isBeginningFight ||
  [...ViewManager.viewsOf(FightWindow), ...ViewManager.viewsOf(DuelWindow)].some(isFight);

/** At once, or as soon as the player has closed the fight's result. */
export function afterFight(action: () => void) {
  if (isFighting()) awaitResult(action);
  else action();
}

/** `quiet`: seconds already waited for a result after the fight. */
function awaitResult(action: () => void, quiet = 0) {
  Scheduler.scheduleOnce(1, () => {
    if (ViewManager.viewsOf(ResultWindow).length > 0) awaitResult(action, NO_RESULT);
    else if (isFighting()) awaitResult(action);
    else if (quiet < NO_RESULT) awaitResult(action, quiet + 1);
    else action();
  });
}

/** If the next fight has begun by then, that one's result comes first. */
export function showDuelResult(open: () => void) {
  Scheduler.scheduleOnce(RESULT_DELAY, () => afterFight(open));
}
