import type { BattleCampType } from "../Const/enums";
import { type Buff, type BuffExtra, newBuff, repeatBuff } from "../Manager/Buff";
import { type BuffTriggerType, BuffType } from "../Skill/skillEnums";
import type { BuffRow } from "../Skill/skillRows";
import type { BattleUtil } from "./BattleUtil";

/** Buffs of a whole side. Some, such as attribute bonuses, also apply to fighters who join it later. */
export class CampBuffs {
  private readonly bags = new Map<BattleCampType, Map<number, Buff>>();

  constructor(private readonly battle: BattleUtil) {}

  of(camp: BattleCampType) {
    return this.bags.get(camp);
  }

  add(
    camp: BattleCampType,
    id: number,
    row: BuffRow,
    level: number,
    origin: BuffTriggerType,
    extra?: BuffExtra,
  ) {
    const now = this.battle.getRunTimeMs();
    const bag = this.bags.get(camp) ?? new Map<number, Buff>();
    const buff = bag.get(id) ?? newBuff(id, row, level, origin, extra, now, row.duration);
    this.bags.set(camp, bag.set(id, buff));
    repeatBuff(buff, now, row.duration + (extra?.stunDizzinessAdd ?? 0));
    for (const fighter of this.battle.fightersOf(camp)) {
      if (row.buffType === BuffType.Add_Attr) fighter.attributeManager.updateBuffAttr();
      else fighter.attributeManager.addBuff(fighter, id, row, level, origin, extra);
    }
  }

  remove(camp: BattleCampType, id: number) {
    this.bags.get(camp)?.delete(id);
    for (const fighter of this.battle.fightersOf(camp)) fighter.removeBuff(id);
    // Fighters that can't be hit, such as pets, never get the buff itself. But those placed while it was active have
    // added it to their attributes.
    for (const fighter of this.battle.allFighters)
      if (fighter.campType === camp) fighter.attributeManager.updateBuffAttr();
  }

  removeExpired() {
    const now = this.battle.getRunTimeMs();
    for (const [camp, bag] of this.bags)
      for (const [id, buff] of bag) if (buff.endTime <= now) this.remove(camp, id);
  }
}
