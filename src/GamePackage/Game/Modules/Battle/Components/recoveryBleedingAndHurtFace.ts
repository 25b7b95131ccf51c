import { DynamicConfigData, Face, FightAttrType } from "#game";
import { share } from "../Tools/bigNumberArithmetic";
import { FormulaUtil } from "../Tools/FormulaUtil";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { BaseComponent } from "./BaseComponent";

export class FaceComponent extends BaseComponent {
  override update(dt: number) {
    const fighter = this.entityNode;
    if (!fighter.isHasFace) return;
    fighter.beHurtTime = Math.max(0, fighter.beHurtTime - dt);
    const face = fighter.beHurtTime > 0 ? Face.hurt : Face.calm;
    if (fighter.isInSight && fighter.skinObj?.getSkin() !== face) fighter.skinObj?.setSkin(face);
  }
}

export class HpRecoverComponent extends BaseComponent {
  private recoverTime = 0;

  override update(dt: number) {
    this.recoverTime += dt;
    if (this.recoverTime < 1) return;
    this.recoverTime = 0;
    const hero = this.entityNode;
    // A hero without hit points dies in its next step.
    if (!hero.isAlive || hero.getHp() === "0") return;
    const digits = FormulaUtil.getPosition(FightAttrType.finalHpRecover);
    hero.addHp(share(hero.getMaxHp(), hero.getAttr(FightAttrType.finalHpRecover), digits), true);
  }
}

/** Seconds since the hero entered, and the share lost in each of them (ten-thousandths). */
interface BleedingBand {
  timeMin: number;
  timeMax: number;
  percentage: number;
}

/** For the run championship. The loss grows with time. */
export class TimeBleedComponent extends BaseComponent {
  /** The last second that was checked, counted from the hero's entry. */
  private totalTime = 0;
  private targetId?: number;

  override update() {
    const hero = this.entityNode;
    if (!hero.isAlive) return;
    const second = Math.floor(hero.battleUtil.getRunTime() - hero.birthTime);
    if (this.targetId !== hero.entityId || second < this.totalTime) this.totalTime = 0;
    this.targetId = hero.entityId;
    if (second <= this.totalTime) return;
    this.totalTime = second;
    const stretch = (100 + LocalPlayer.chaseStageBonus) / 100;
    const bands: BleedingBand[] = Object.values(DynamicConfigData.t_ChaseHealth ?? {});
    const band = bands.find(({ timeMin, timeMax }) => timeMin <= second && second <= timeMax * stretch);
    if (band) hero.subFinalHpByRatio(band.percentage);
  }
}
