import { DynamicConfigData } from "#game";
import { BattleDuel } from "./BattleDuel";

/** A duel in the arena of one server, in the contest between servers, or in a boss valley. */
export class BattleSingleArena extends BattleDuel {
  protected get fightId() {
    return DynamicConfigData.SingleArenaConst[0].fightId;
  }
}

/** The fight for a parking place: the challenger must beat the owner before the time is up. */
export class BattleParking extends BattleSingleArena {
  protected override get fightId() {
    return DynamicConfigData.t_ParkingConst[0].fightId;
  }

  protected override winsOnTime() {
    return false;
  }
}
