/*
 * Keeps the outcomes of random draws in nested tables and converts them to and from a flat list of
 * numbers. While a battle is recorded, `savePoint` appends outcomes and `encode` writes them out;
 * for a replay, `decode` restores them and `getPoint` hands them out in the same order. The static
 * methods are independent of this: they look up in the config tables which skills belong to the
 * equipment, career and collections in a battle report.
 */
import { AppearanceType, DynamicConfigData } from "#game";
import { BattleCampType, BattleRecordMarkType } from "../Const/enums";
import {
  entriesOf,
  type Keyed,
  type Levelled,
  NO_MOUNT,
  NOT_WORN,
  type ReportRole,
  type ReportSide,
  type Starred,
  type Worn,
} from "../Const/playerFightData";

/**
 * A battle record is written in the order of these keys: JavaScript lists whole numbers from 0 up in ascending order,
 * then negative ones in the order in which they were added.
 */
type ByKey<Value> = Record<number, Value>;

/** Values before each list of outcomes. */
const HEADER_LENGTH = 5;
/**
 * The seed belongs to no fighter, so it is filed under this camp with entity 0 and skill 0.
 */
const NOBODY = BattleCampType.Not;

/**
 * Records the outcomes of a battle's random draws, for a later replay. Also reads the heroes' equipment and skills from
 * a battle report.
 */
export class BattleReportUtil {
  /**
   * Nested by camp, entity, kind and skill, in that order, although the methods take the kind
   * before the entity.
   */
  private recordPointData: ByKey<ByKey<ByKey<ByKey<number[]>>>> = {};
  /**
   * How many outcomes `getPoint` has already asked for, by camp, kind, entity and skill.
   */
  private readonly recordPointIndexData = new Map<string, number>();

  savePoint(
    camp: BattleCampType,
    kind: BattleRecordMarkType,
    entityId: number,
    skillId: number,
    value: number,
  ) {
    (this.outcomesOf(camp, entityId, kind)[skillId] ??= []).push(value);
  }

  /** The next recorded outcome. */
  getPoint(
    camp: BattleCampType,
    kind: BattleRecordMarkType,
    entityId: number,
    skillId: number,
  ): number | undefined {
    const key = `${camp}_${kind}_${entityId}_${skillId}`;
    const index = this.recordPointIndexData.get(key) ?? 0;
    // Advances even when nothing is recorded at this position, in which case the caller gets
    // undefined.
    this.recordPointIndexData.set(key, index + 1);
    return this.recordPointData[camp]?.[entityId]?.[kind]?.[skillId]?.[index];
  }

  get seed() {
    return this.recordPointData[NOBODY]?.[0]?.[BattleRecordMarkType.Seed]?.[0]?.[0] ?? 0;
  }
  set seed(seed: number) {
    // Replaces the list instead of appending, so there is at most one seed.
    this.outcomesOf(NOBODY, 0, BattleRecordMarkType.Seed)[0] = [seed];
  }

  /**
   * Each group is a header of camp, entity, kind, skill and count, followed by the outcomes.
   * Outcomes 1 and 0 of camp 1, entity 7, kind 2 and skill 30 become 1, 7, 2, 30, 2, 1, 0.
   */
  encode() {
    const groups: number[][] = [];
    for (const [camp, fighters] of Object.entries(this.recordPointData))
      for (const [entityId, kinds] of Object.entries(fighters))
        for (const [kind, skills] of Object.entries(kinds))
          for (const [skillId, outcomes] of Object.entries(skills))
            groups.push([camp, entityId, kind, skillId, outcomes.length].map(Number), outcomes);
    return groups.flat();
  }

  decode(record: readonly number[]) {
    this.recordPointData = {};
    // A remainder shorter than a header is ignored.
    for (let at = 0; at + HEADER_LENGTH <= record.length; ) {
      const [camp, entityId, kind, skillId, count] = record.slice(at, at + HEADER_LENGTH);
      // Written as a negation so that NaN also ends the reading. Without this check, a negative
      // count could move `at` backwards and the loop might never end. Groups read so far are kept.
      if (!(count >= 0)) return;
      this.outcomesOf(camp, entityId, kind)[skillId] = record.slice(
        at + HEADER_LENGTH,
        at + HEADER_LENGTH + count,
      );
      // With a count of 2, the next header begins 7 numbers further on.
      at += HEADER_LENGTH + count;
    }
  }

  private outcomesOf(camp: number, entityId: number, kind: number) {
    // Creates the missing levels, so it serves for writing; `getPoint` reads with optional
    // chaining and adds no empty entries.
    return (((this.recordPointData[camp] ??= {})[entityId] ??= {})[kind] ??= {});
  }

  static getBattleHeroMount(_role: ReportRole, mount?: Starred): Worn {
    if (!mount) return NO_MOUNT;
    const row = DynamicConfigData.t_MountSeniorAttr[mount.id]?.[mount.star];
    // The id, its skill and its animation. -1 stands for a skill or animation that the table
    // doesn't provide.
    return [mount.id, row?.skillId ?? -1, row?.modelAnimation ?? -1];
  }

  static getBattleHeroHiddenWeapon(_role: ReportRole, weapon?: Starred): Worn {
    if (!weapon) return NOT_WORN;
    return [weapon.id, DynamicConfigData.t_HiddenWeaponsSeniorAttr[weapon.id]?.[weapon.star]?.skillId ?? -1];
  }

  static getBattleHeroBackDecoration(_role: ReportRole, back?: Starred): Worn {
    if (!back) return NOT_WORN;
    return [back.id, DynamicConfigData.t_BackSeniorAttr[back.id]?.[back.star]?.skillId ?? -1];
  }

  /** What the hero wears of this type, such as the mount. */
  static getBattleHeroWeapon(side: ReportSide | undefined, type: AppearanceType): Worn {
    if (!side) return NOT_WORN;
    const { role, mount, hiddenWeapons, back, godEquip } = side;
    const appearanceId = side.useAppearance?.[type]?.useId ?? 0;
    switch (type) {
      case AppearanceType.Mount:
        // An id of 0 or a missing one becomes -1, so that it isn't looked up as a real key.
        return BattleReportUtil.getBattleHeroMount(role, mount?.[role.mount || -1]);
      case AppearanceType.Artifact:
        return BattleReportUtil.getBattleHeroHiddenWeapon(role, hiddenWeapons?.[role.hiddenWeapon || -1]);
      case AppearanceType.Back:
        return BattleReportUtil.getBattleHeroBackDecoration(role, back?.[appearanceId || -1]);
      case AppearanceType.GodEquip1:
        // Unlike the other types, this one has a list of skills in second place, gathered from all
        // pieces.
        return godEquip ? [appearanceId, BattleReportUtil.getGodEquipSkills(entriesOf(godEquip))] : NOT_WORN;
      default:
        return NOT_WORN;
    }
  }

  static getGodEquipSkills(pieces: readonly { code: number }[]): number[] {
    // Pieces without a row add nothing; skills that occur in several pieces are repeated.
    return pieces.flatMap(({ code }) => DynamicConfigData.t_GodEquip[code]?.skillIds ?? []);
  }

  /** Passive skills of the hero's career. */
  static getBattleHeroSkill(role: Pick<ReportRole, "career">): number[] {
    const career = role.career && DynamicConfigData.t_Career[role.career.careerId];
    return career ? [...career.skillStage4, ...career.skillStage5] : [];
  }

  static getAllCollectSkillId(collections: Keyed<Levelled> | undefined) {
    return entriesOf(collections).flatMap(({ id, level }): [skillId: number, level: number][] => {
      const row = DynamicConfigData.t_CollectionSkill[id];
      // `flatMap` removes one level of arrays, so the pair is wrapped twice to stay a pair. Skill
      // 500 at level 3 yields [500, 3].
      return row ? [[row.skill, level]] : [];
    });
  }

  static getAllExtraSkillId(skills: Keyed<{ id: number }> | undefined) {
    return entriesOf(skills).map(({ id }) => id);
  }
}
