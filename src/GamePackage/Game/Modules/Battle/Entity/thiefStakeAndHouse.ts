import { FightAttrType } from "#game";
import { CharacterState } from "../Const/enums";
import { Monster } from "./Monster";
import { SprinkleCoinsEntity } from "./SprinkleCoinsEntity";

type Hit = Parameters<Monster["subHp"]>;

/** The thief in the gold dungeon, whom the heroes chase. */
export class Pilferer extends Monster {
  private coinsEffectObj?: SprinkleCoinsEntity = undefined;

  override subHp(...hit: Hit) {
    const landed = super.subHp(...hit);
    if (!this.isValid) return landed;
    if (!this.coinsEffectObj) {
      this.coinsEffectObj = this.addChild(new SprinkleCoinsEntity("coins"));
      this.coinsEffectObj.start();
    }
    this.coinsEffectObj.show(this.battleUtil.getRunTime());
    return landed;
  }
}

/** Invisible and invulnerable target for skills that are cast when there is no enemy. */
export class WoodenStake extends Monster {
  override isHaveHpObj = false;
  override isDummy = true;

  override initSkin() {
    this.setAttr(FightAttrType.attack, "0");
    this.setAttr(FightAttrType.hp, "1");
    this.setAttr(FightAttrType.attackSpeed, 0);
    this.setAttr(FightAttrType.moveSpeed, 0);
  }
}

const DAMAGE_STAGES = 3;

/** Looks more damaged with every third of its hit points lost. */
export class House extends Monster {
  override isStatic = true;
  standIndex = 1;

  override init() {
    this.isHasFace = false;
    super.init();
  }

  override initFace() {
    this.onStandby();
  }

  override subHp(...hit: Hit) {
    const landed = super.subHp(...hit);
    if (this.getHp() !== "0") this.hpObj?.setVisible(true);
    this.onStandby();
    return landed;
  }

  override onStandby() {
    this.standIndex = Math.min(
      DAMAGE_STAGES,
      DAMAGE_STAGES + 1 - Math.ceil(DAMAGE_STAGES * (this.hpObj?.nowRate ?? 1)),
    );
    this.onCallStateMachineCall(CharacterState.Standby);
    this.updateHpPos();
    this.figure.loop(`stand${this.standIndex}`);
  }
}
