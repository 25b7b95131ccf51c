import { CrowdBattleScene } from "../Battle/Scene/CrowdBattleScene";

declare global {
  interface Binders {
    OfferBattle: OfferBattleScene;
  }
}

/** The offer boss's stage. */
export class OfferBattleScene extends CrowdBattleScene {
  /** The last record is the player's own. */
  protected override get guests() {
    return super.guests.slice(0, -1).filter((side) => side && side.role.id > 0);
  }
}
