import { DynamicConfigData } from "#game";
import { BattleDuel } from "./BattleDuel";

/** For the arena of one server, the contest between servers, and boss valleys. */
export class BattleSingleArena extends BattleDuel {
  protected get fightId() {
    return DynamicConfigData.SingleArenaConst[0].fightId;
  }
}

/** The challenger must beat the defender of the parked mount before the time is up. */
export class BattleParking extends BattleSingleArena {
  protected override get fightId() {
    return DynamicConfigData.t_ParkingConst[0].fightId;
  }

  protected override winsOnTime() {
    return false;
  }
}
