import { DynamicConfigData } from "#game";
import { BattleDuel } from "./BattleDuel";

/** A duel of the single arena, or of the qualifying between servers. */
export class BattleSingleArena extends BattleDuel {
  protected get fightId() {
    return DynamicConfigData.SingleArenaConst[0].fightId;
  }
}

/** The fight for a place to park: whoever came last must drive the other off in time. */
export class BattleParking extends BattleSingleArena {
  protected override get fightId() {
    return DynamicConfigData.t_ParkingConst[0].fightId;
  }

  protected override winsOnTime() {
    return false;
  }
}
