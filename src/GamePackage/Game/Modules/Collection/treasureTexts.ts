/*
 * Turns treasure data into the icon urls and texts that several treasure windows share.
 */
import { StringUtil } from "#core";
import { AttrbuteConfiger, PathConfiger } from "#game";
import type { Treasure } from "./CollectionModel";

export const treasureIcon = (treasure?: Treasure) =>
  treasure ? PathConfiger.getItemIcon(treasure.itemId) : "";

export function treasureDescription({ desc, initialDamage, upgradeDamage }: Treasure, level: number) {
  if (initialDamage <= 0) return desc;
  // With damage 500, 120 per upgrade and level 3: (500 + 240) / 100 = 7.4, shown as 7.
  return StringUtil.format(desc, Math.trunc((initialDamage + upgradeDamage * (level - 1)) / 100));
}

/** Such as "攻击&生命&防御加成+2.2%". `effect` lists attributes and values in turn. */
export function bonusText(effect: readonly number[]) {
  const ids = effect.filter((_, i) => i % 2 === 0);
  // `i % 2` cancels the ids: [1, 100, 2, 120] gives 220.
  const total = effect.reduce((sum, value, i) => sum + (i % 2) * value, 0);
  // Names before the last are cut to two characters, so the shared ending appears once.
  const names = ids
    .map((id) => AttrbuteConfiger.getAttrName(id))
    .map((name, i) => (i < ids.length - 1 ? name.slice(0, 2) : name));
  return `${names.join("&")}+${AttrbuteConfiger.getAttrShowStr(ids[0], total)}`;
}
