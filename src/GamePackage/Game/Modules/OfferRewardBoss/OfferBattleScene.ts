import { SharedBossScene } from "../Battle/Scene/SharedBossScene";

declare global {
  interface Binders {
    OfferBattle: OfferBattleScene;
  }
}

/** The scene of the fight against the bounty boss. */
export class OfferBattleScene extends SharedBossScene {
  /**
   * The other players in the fight against the bounty boss. The server lists the player as the last one, so that entry
   * is left out.
   */
  protected override get guests() {
    return super.guests.slice(0, -1).filter((side) => side && side.role.id > 0);
  }
}
