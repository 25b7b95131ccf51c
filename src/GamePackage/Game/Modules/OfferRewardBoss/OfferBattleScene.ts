import { SharedBossScene } from "../Battle/Scene/SharedBossScene";

declare global {
  interface Binders {
    OfferBattle: OfferBattleScene;
  }
}

export class OfferBattleScene extends SharedBossScene {
  /** Without the player, whom the server lists last. */
  protected override get guests() {
    return super.guests.slice(0, -1).filter((side) => side && side.role.id > 0);
  }
}
