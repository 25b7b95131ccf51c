/*
 * Answers questions about the configuration tables of warrior spirits: types, levels, qualities,
 * tags and slots. A lookup by an id that has no row gives undefined, zero or an empty value
 * instead of throwing, so callers can chain lookups. The tables are read again on each call,
 * except for the grouping of types by quality, which is built once and kept.
 */
import { BaseModel } from "#core";
import { DynamicConfigData, GameResType, ItemConfiger, ModuleUtil } from "#game";

/**
 * Stands for "no filter" where a tag id is expected.
 */
export const ALL_TAGS = 0;

/**
 * Object.keys gives strings, with integer keys in ascending order whatever their order in the
 * table: keys 10 and 2 become [2, 10].
 */
const keysOf = (table: object) => Object.keys(table).map(Number);

export class SpiritTables extends BaseModel {
  /**
   * Built on first use by typesByQuality and never rebuilt, so later changes to the type table
   * would not show here.
   */
  private qualityDic?: Map<number, number[]>;

  // Types and levels

  getWarriorconfigInfo(id: number): Tables["t_WarriorSpiritType"] | undefined {
    return DynamicConfigData.t_WarriorSpiritType[id];
  }

  /** Types that can't be in the player's slots at the same time as this one, itself included. */
  getWarriorConditionList(id: number): readonly number[] {
    return this.getWarriorconfigInfo(id)?.mutuallyExclusive ?? [];
  }

  /** @published */
  getWarriorIcon(id: number) {
    return this.getWarriorconfigInfo(id)?.icon ?? 0;
  }

  getIconRes(id: number) {
    return ItemConfiger.getItemIconByCode(id, GameResType.Item);
  }

  getLevelInfo(id: number, lv: number): Tables["t_WarriorSpiritLevel"][number] | undefined {
    // Level 1 is at index 0. Level 0 and levels past the last one find nothing.
    return DynamicConfigData.t_WarriorSpiritLevel[id]?.[lv - 1];
  }

  getLvAttrList(id: number, lv: number) {
    return this.getLevelInfo(id, lv)?.attr ?? [];
  }

  /** For the next level. */
  getLvCostList(id: number, lv: number) {
    // The price is in the row of the level that the spirit has now: going from 1 to 2 reads the
    // row of level 1.
    return this.getLevelInfo(id, lv)?.expend ?? [];
  }

  getMaxLv(id: number) {
    return DynamicConfigData.t_WarriorSpiritLevel[id]?.length ?? 0;
  }

  /**
   * An id without levels has a maximum of 0, so it counts as fully raised.
   */
  isMaxLv(id: number, lv: number) {
    return lv >= this.getMaxLv(id);
  }

  getAttrInfo(id: number): Tables["t_AttEnum"] | undefined {
    return DynamicConfigData.t_AttEnum[id];
  }

  getCostConfig() {
    return DynamicConfigData.t_WarriorSpiritCost[0];
  }

  getResetCostList() {
    return this.getCostConfig().resetCost;
  }

  // Qualities and tags

  /** Lowest first. */
  getQualityList() {
    return [...this.typesByQuality.keys()];
  }

  /**
   * Returns the cached array itself, so callers must not change it.
   */
  getQualityIdList(quality: number) {
    return this.typesByQuality.get(quality) ?? [];
  }

  getQulityColorInfo(quality: number): Tables["t_Color"] | undefined {
    return DynamicConfigData.t_Color[quality];
  }

  getQulityName(quality: number) {
    return this.getQulityColorInfo(quality)?.name ?? "";
  }

  private get typesByQuality() {
    this.qualityDic ??= byQuality(Object.values(DynamicConfigData.t_WarriorSpiritType), ({ id }) => id);
    return this.qualityDic;
  }

  getTagConfigList() {
    return keysOf(DynamicConfigData.t_WarriorSpiritTag);
  }

  /**
   * A tag without a row gets the entry that stands for all tags.
   */
  getTagConfig(tag: number) {
    const { t_WarriorSpiritTag, Desc } = DynamicConfigData;
    return t_WarriorSpiritTag[tag] ?? { tagId: ALL_TAGS, name: Desc.WarriorSpirit_str10 };
  }

  // Slots

  /** Unlocked or not. */
  getPosOpenList() {
    return keysOf(DynamicConfigData.t_WarriorSpirit);
  }

  getPosOpenConfig(pos: number): Tables["t_WarriorSpirit"] | undefined {
    return DynamicConfigData.t_WarriorSpirit[pos];
  }

  /**
   * The text is the first condition that is not met, and is empty for an open slot. A slot without
   * a row is closed, also with an empty text.
   */
  getPosIsOpen(pos: number): [isOpen: boolean, condition: string] {
    const slot = this.getPosOpenConfig(pos);
    if (!slot) return [false, ""];
    const [missing] = ModuleUtil.getConditionTip(slot);
    return [!missing, missing ?? ""];
  }

  getOpenlist() {
    return this.getPosOpenList().filter((pos) => this.getPosIsOpen(pos)[0]);
  }
}

/**
 * Groups the keys of entries by quality. Sorting a copy first makes the Map's insertion order
 * ascending, which getQualityList relies on; within a group the entries keep their given order.
 * Qualities 8, 4, 8 with keys a, b, c give 4: [b], 8: [a, c].
 */
export function byQuality<Entry extends { quality: number }, Key>(
  entries: readonly Entry[],
  keyOf: (entry: Entry) => Key,
) {
  const groups = new Map<number, Key[]>();
  for (const entry of entries.toSorted((a, b) => a.quality - b.quality)) {
    const group = groups.get(entry.quality) ?? [];
    group.push(keyOf(entry));
    groups.set(entry.quality, group);
  }
  return groups;
}
