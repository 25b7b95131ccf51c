/** For tests and benchmarks of the plan in `sandbox/balance`. */
import { attribute, FightAttrType, measure, type Player, rulesOf } from "#rules";
import { attackAt, type BonusSystem, bonusOf, defenseAt, hpAt, type PointSystem, pointsOf } from "./balance";
import { slotAttributes } from "./features/Equip/gemsAndRerolls";
import { wornPieces } from "./features/Equip/ownedEquipment";

/**
 * The same id may occur several times in a list, so readers have to add the values up.
 */
type AttributeSource = (player: Player) => { id: number; value: number | bigint }[];

/**
 * A feature without an `attributes` method adds nothing, but a name that the rules don't have
 * throws.
 */
const fromFeatures =
  (...features: string[]): AttributeSource =>
  (player) =>
    features.flatMap((feature) => [...(rulesOf(player).features[feature].attributes?.(player) ?? [])]);

/**
 * Some features, such as Mount, also stand in `BONUSES`. Nothing counts twice, because `sharesOf`
 * takes flat attack and HP from here and only percentages from there.
 */
const POINTS: Record<PointSystem, AttributeSource> = {
  equipment: (player) =>
    Object.values(wornPieces(player)).flatMap((piece) => Object.values(piece.baseAttr ?? {})),
  training: fromFeatures("PlayerRole"),
  grade: fromFeatures("Grade"),
  magicEquipment: fromFeatures("MagicEquip"),
  mount: fromFeatures("Mount"),
  // Read straight from the row of the current level; a level without a row gives no points.
  hiddenWeapon: (player) =>
    player.tables.t_HiddenWeaponsLevel[measure(player, "HiddenWeaponsLevelCount")]?.att ?? [],
  backDecoration: (player) => player.tables.t_BackLevel[measure(player, "BackLevelCount")]?.att ?? [],
  gems: slotAttributes,
  elixirs: fromFeatures("Elixir"),
};

const BONUSES: Record<BonusSystem, AttributeSource> = {
  skills: fromFeatures("SkillEquip"),
  pets: fromFeatures("Pet"),
  talents: fromFeatures("Talent"),
  treasures: fromFeatures("Collection"),
  research: fromFeatures("Research"),
  contract: fromFeatures("Contract"),
  spirits: fromFeatures("WarriorSpirit"),
  roles: fromFeatures("PlayerRole"),
  handbook: fromFeatures("Wiki"),
  washing: fromFeatures("Equip"),
  breakthrough: fromFeatures("PullThrough"),
  guild: fromFeatures("GuildScience"),
  fishing: fromFeatures("FishGame"),
  extras: fromFeatures("Career", "Stove", "Appearance", "Mount", "HiddenWeapons"),
};

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
const keysOf = <Key extends string>(record: Record<Key, unknown>) => Object.keys(record) as Key[];

/**
 * For each open feature: the attribute points or the bonus that it gives the player, and those planned for it, as
 * shares of all that are planned for this chapter. Attack and hit points are combined.
 */
export function sharesOf(player: Player, chapter: number) {
  // Ids that don't match are dropped, and `Number` lets bigint values be added to ordinary ones.
  const totalFrom = (source: AttributeSource, id: FightAttrType) =>
    sum(source(player).flatMap((one) => (one.id === id ? Number(one.value) : [])));
  const { attack, hp, attackPercent, hpPercent } = FightAttrType;
  // Both curves grow alike, so this is 0.1 at any chapter: 500 HP count as 50 attack.
  const asAttack = attackAt(chapter) / hpAt(chapter);
  // Planned HP, converted to attack, equals planned attack, hence the factor 2.
  const points = keysOf(POINTS).map((system) => ({
    system,
    has: totalFrom(POINTS[system], attack) + asAttack * totalFrom(POINTS[system], hp),
    planned: 2 * pointsOf(system, chapter).attack,
  }));
  // `bonusOf` holds for attack and for HP, so the plan is doubled to match the two sums in `has`.
  const bonuses = keysOf(BONUSES).map((system) => ({
    system,
    has: totalFrom(BONUSES[system], attackPercent) + totalFrom(BONUSES[system], hpPercent),
    planned: 2 * bonusOf(system, chapter),
  }));
  // Points and bonuses have different units, so each group is divided by its own total. With 300
  // and 100 planned, a feature that has 200 of its 300 gets `has` 0.5 and `planned` 0.75.
  return [points, bonuses].flatMap((rows) => {
    const whole = sum(rows.map(({ planned }) => planned));
    // Features with nothing planned yet are left out, even if the player has something from them.
    // This also avoids dividing by zero when `whole` is 0.
    return rows
      .filter(({ planned }) => planned > 0)
      .map(({ system, has, planned }) => ({ system, has: has / whole, planned: planned / whole }));
  });
}

/**
 * 1 is exactly on the curve, 1.2 a fifth above it.
 */
export const ratioToCurve = (player: Player, chapter: number) => ({
  attack: Number(attribute(player, "finalAttack")) / attackAt(chapter),
  hp: Number(attribute(player, "finalHp")) / hpAt(chapter),
  defense: Number(attribute(player, "finalDefense")) / defenseAt(chapter),
});
