/*
 * Delays a fighter's entrance by its `comeType` and calls `onEnd` when the wait is over; for other
 * types `play` does nothing, not even call `onEnd`.
 */
import { ComeType } from "../Const/enums";
import type { FightRow } from "../Const/fightRowTypes";
import type { Entity } from "../Entity/Entity";
import { parseNumbers } from "../Skill/skillRows";

export class EntityComeActionUtil {
  static play(fighter: Entity, fight: FightRow, onEnd: () => void) {
    if (fighter.comeType === ComeType.Staggered) EntityComeActionUtil.playAction1(fighter, fight, onEnd);
    if (fighter.comeType === ComeType.AfterASecond) EntityComeActionUtil.playAction2(fighter, fight, onEnd);
  }

  static playAction1(fighter: Entity, { interval }: FightRow, onEnd: () => void) {
    const [shortest = 0, longest = shortest] = parseNumbers(interval);
    const pause = fighter.battleUtil.dice.between(shortest, longest) / 1000;
    // If `interval` gives no number, both limits are 0, so the entrance ends at once.
    if (pause <= 0) return onEnd();
    fighter.active = false;
    // With a pause of 0.5 seconds, `entityOrder` 3 waits 1.5 seconds, inactive until then.
    fighter.after(fighter.entityOrder * pause, () => {
      fighter.active = true;
      onEnd();
    });
  }

  static playAction2(fighter: Entity, _fight: FightRow, onEnd: () => void) {
    fighter.after(1, onEnd);
  }
}
