import { MathUtil } from "#game";
import { isModeClosed } from "../Const/BattleModeConfigure";
import { BattleRestartType } from "../Const/enums";
import type { FightRow } from "../Const/rows";
import type { Entity, Harm } from "../Entity/Entity";
import { OwnSide } from "../Tools/OwnSide";
import { BattleScene } from "./BattleScene";

/** The stage on which the player is one of many against one boss, before a picture that the window shows. */
export class CrowdBattleScene extends BattleScene {
  /** Which of the mode's slots the player has. */
  usedPosIndex = 0;

  override setBattleConfig(fight: FightRow) {
    super.setBattleConfig({ ...fight, map: 0 });
    this.rollBgCom.externalFunc = undefined;
  }

  override start() {
    if (isModeClosed(this.battleConfig.battleType)) return;
    this.waveChange.playNextAniCount = this.lineUp.useHeroPos = 0;
    this.triggerLevel = 1;
    this.rollBgCom.rollSpeed = this.modeConfigure.RollBgDefaultSpeed;
    this.updateStart();
    this.updatePlayer();
    this.updateOtherPlayers();
    this.putMonster();
    this.updateBattleCountdown();
  }

  /** On any slot, without pets, and known by the player's id. */
  override updatePlayer(type = BattleRestartType.Start) {
    const { lineUp } = this;
    const slots = this.modeConfigure.heroPosKeyListLeft;
    lineUp.putStake();
    this.playerleader = undefined;
    this.usedPosIndex = MathUtil.random(0, slots.length - 1);
    for (const entry of this.battleParam.getBattleHeros()[lineUp.useHeroPos] ?? []) {
      const [roleId = 0, buffIds] = entry ?? [];
      if (roleId <= 0) continue;
      const hero = lineUp.produceOwn(roleId, slots[this.usedPosIndex], type);
      hero.entityId = OwnSide.playerId;
      lineUp.join(hero, this.playerleader ?? hero, buffIds);
    }
  }

  updateOtherPlayers(_type = BattleRestartType.Start) {}

  override onBattleHarmed(fighter: Entity, harm: Harm) {
    if (!this.view.isValid) return;
    if (!harm.isNotice) this.referee.noteWound(fighter, harm);
    if (fighter.isInSight && this.isWorthShowing(fighter, harm)) this.showFlyText(fighter, harm);
  }

  protected isWorthShowing(_fighter: Entity, _harm: Harm) {
    return true;
  }
}
