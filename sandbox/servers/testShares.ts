/** Where a player's strength comes from, beside what the balance sheet plans for a chapter. */
import { attribute, FightAttrType, type Player } from "#rules";
import { attackAt, type BonusSystem, bonusOf, defenseAt, hpAt, type PointSystem, pointsOf } from "../balance";

/** The features that give each share. */
const POINTS: [PointSystem[], feature: string][] = [
  [["equipment", "gems"], "Equip"],
  [["training"], "PlayerRole"],
  [["grade"], "Grade"],
  [["magicEquipment"], "MagicEquip"],
  [["mount"], "Mount"],
  [["hiddenWeapon", "backDecoration"], "HiddenWeapons"],
  [["elixirs"], "Elixir"],
];
const BONUSES: [BonusSystem, ...features: string[]][] = [
  ["skills", "SkillEquip"],
  ["pets", "Pet"],
  ["talents", "Talent"],
  ["treasures", "Collection"],
  ["research", "Research"],
  ["contract", "Contract"],
  ["spirits", "WarriorSpirit"],
  ["roles", "PlayerRole"],
  ["handbook", "Wiki"],
  ["washing", "Equip"],
  ["breakthrough", "PullThrough"],
  ["extras", "Career", "Stove", "Appearance", "Mount", "HiddenWeapons"],
];

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

/** For every open system its part of all planned points, or of the whole planned bonus: attack and life taken together. */
export function sharesOf(player: Player, chapter: number) {
  const given = (feature: string, id: FightAttrType) => {
    const all = [...(player.world.book.features[feature].attributes?.(player) ?? [])];
    return sum(all.filter((one) => one.id === id).map(({ value }) => Number(value)));
  };
  const { attack, hp, attackPercent, hpPercent } = FightAttrType;
  const asAttack = attackAt(chapter) / hpAt(chapter);
  const points = POINTS.map(([systems, feature]) => ({
    system: systems.join(" and "),
    has: given(feature, attack) + asAttack * given(feature, hp),
    planned: 2 * sum(systems.map((system) => pointsOf(system, chapter).attack)),
  }));
  const bonuses = BONUSES.map(([system, ...features]) => ({
    system,
    has: sum(features.map((feature) => given(feature, attackPercent) + given(feature, hpPercent))),
    planned: 2 * bonusOf(system, chapter),
  }));
  return [points, bonuses].flatMap((rows) => {
    const whole = sum(rows.map(({ planned }) => planned));
    return rows
      .filter(({ planned }) => planned > 0)
      .map(({ system, has, planned }) => ({ system, has: has / whole, planned: planned / whole }));
  });
}

/** The final values as multiples of those of a player on time. */
export const besideCurve = (player: Player, chapter: number) => ({
  attack: Number(attribute(player, "finalAttack")) / attackAt(chapter),
  hp: Number(attribute(player, "finalHp")) / hpAt(chapter),
  defense: Number(attribute(player, "finalDefense")) / defenseAt(chapter),
});
