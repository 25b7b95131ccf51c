/*
 * Writes battle and damage messages to the console as warnings, each kind with its own switch in
 * `BattleConfigure`; the heading is built only when the switch is on, but callers compute their
 * arguments regardless.
 */
import { StringUtil } from "#core";
import { DynamicConfigData, ModelManager } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import type { Entity } from "../Entity/Entity";

export function battleLog(fighter: Entity, ...parts: unknown[]) {
  if (BattleConfigure.BattleLog) console.warn("战斗日志", heading(fighter), ...parts);
}

export function damageLog(fighter: Entity, ...parts: unknown[]) {
  if (BattleConfigure.BattleDamageLog) console.warn("伤害日志", heading(fighter), ...parts);
}

export function entityName(id: number): string | undefined {
  const { t_monster, t_Pet, t_Career } = DynamicConfigData;
  // If an id occurs in several tables, the monster's name wins, then the pet's.
  return t_monster[id]?.monsterName ?? t_Pet[id]?.name ?? t_Career[id]?.name;
}

function heading({ entityId, campType, constructor: kind }: Entity) {
  const now = new Date(ModelManager.ServerTimeModel.getServerTimeMS());
  // Parts aren't padded: 9:5:3-7.
  const time = `${now.getHours()}:${now.getMinutes()}:${now.getSeconds()}-${now.getMilliseconds()}`;
  return StringUtil.format("【%s】 %s 时间戳%s", entityName(entityId) ?? kind.name, `阵营:${campType}`, time);
}
