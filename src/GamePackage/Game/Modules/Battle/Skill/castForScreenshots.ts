/** Stops the fight on the home screen and casts a single skill in it. Not part of the game. */
import { DynamicConfigData, FightAttrType } from "#game";
import type { ClientDriver } from "../../../../../../tests/driver/ClientDriver";
import { BattleConfigure } from "../Const/BattleConfigure";
import { DamageType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { damageTypeOf } from "./followUps";

/**
 * The places go to monsters by their index in the queue, from left to right. A fifth monster and
 * later ones keep the position they had.
 */
const MONSTER_X = [510, 580, 650, 720];

export async function freezeFight(client: ClientDriver) {
  const home = await client.screen("MainUIView");
  const scene = await client.until(() => home.battleObj);
  const monsters = () => scene.battleUtil.monsterQueue.getAllObj();
  scene.skillPanelCom.isAutoUseSkill = false;
  // The condition yields the hero itself once some monster is in sight, so the fight is frozen
  // only when both sides are there.
  const hero = await client.until(
    () => monsters().some((monster) => monster.isInSight) && scene.playerleader,
  );
  scene.clearAllBullet();
  for (const fighter of [hero, ...monsters()]) {
    // Buffs go first, so that none of them alters the attributes set next. The hit points are
    // refilled last, after the new maximum is in place.
    fighter.attributeManager.removeAllBuff();
    fighter.setAttr(FightAttrType.finalHp, "9".repeat(15));
    fighter.setAttr(FightAttrType.moveSpeed, 0);
    fighter.isBanAttack = true;
    fighter.initHp();
  }
  for (const [index, monster] of monsters().entries()) monster.x = MONSTER_X[index] ?? monster.x;
  await client.wait(1.5);
  return { hero, monsters: monsters() };
}

export function cast(caster: Entity, skillId: number) {
  const skill = DynamicConfigData.t_skill[skillId];
  // A Sparging skill has to be cast with its own damage type. The damage of 1000 is passed along
  // because no earlier hit supplies one.
  const type = skill.hitType === BattleConfigure.HitType.Sparging ? DamageType.Sparging : damageTypeOf(skill);
  caster.skillUtil.playSkill(type, caster, skill, 1, { damage: 1000 });
}
