import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { oneTo, opensAt, roundToSignificant } from "../../balance";
import { piecewiseLinear } from "../../balance/mathFunctions";
import { amountOf, itemAmount } from "../../currenciesAndMaterials";

export const HERBS = 56010;
/** Shortens the upgrade of a building. */
export const TEA = 56011;
export const MANURE = { common: 56004, fine: 56005 };

/** `time`: minutes until the plant is ripe. `sneak`: minutes that a thief needs to steal from it. */
// biome-ignore format: a table
export const PLANTS = [
  { id: 1, seed: 56001, code: 56021, name: "山菇", seedName: "初级种子", time: 10, sneak: 2, amount: 6 },
  { id: 2, seed: 56002, code: 56022, name: "玉莲", seedName: "中级种子", time: 120, sneak: 5, amount: 20 },
  { id: 3, seed: 56003, code: 56023, name: "蜜桃", seedName: "高级种子", time: 480, sneak: 10, amount: 40 },
] as const;

/** Share of the yield that a thief takes, in ten-thousandths. */
export const THEFT = 3000;

/**
 * At midnight the common seeds are refilled to `seeds`. One common manure arrives every `minutes`, up to `manure`;
 * the water wheel raises this limit.
 */
export const REFILL = { seeds: 12, manure: 10, minutes: 30 };
export const START_ITEMS = { seeds: 10, manure: 6, tea: 3 };
/**
 * `dailyAd`: videos per day, separately for seeds and for manure. A video gives `original` seeds or `manureOriginal`
 * manure, and `add` more after every `watch` videos, up to `max`.
 */
export const VIDEOS = { dailyAd: 3, original: 3, manureOriginal: 2, add: 1, watch: 5, max: 6 };

/** Manor level at which each opens. */
export const BEDS = [1, 1, 2, 4, 7, 10];

export const LEVELS = 20;
/** For the next level. The first harvest is enough for level 2. */
const experienceOf = (level: number) => (level === 1 ? 6 : 50 * (level - 1));

export const levels = oneTo(LEVELS).map((level) => ({
  level,
  exp: level === LEVELS ? "" : `${experienceOf(level)}`,
  reward:
    level === 1
      ? []
      : [
          amountOf("timber", 7 * level),
          itemAmount(PLANTS[1].seed, 2),
          ...(level >= 5 ? [itemAmount(PLANTS[2].seed, 1)] : []),
        ],
}));

const BUILDING_LEVELS = 10;
export enum Building {
  /** Increases harvests and the limit of free manure. */
  Wheel = 1,
  /** Makes the owner stronger against thieves. */
  Scarecrow = 2,
  /** Makes the owner stronger as a thief in other gardens. */
  Stakes = 3,
}
const buildingIds = [Building.Wheel, Building.Scarecrow, Building.Stakes];

/** Of an upgrade, by the building's current level. */
const minutesOf = piecewiseLinear([
  [1, 5],
  [3, 30],
  [6, 180],
  [9, 480],
]);

const effectId = (building: Building, level: number, place: number) => 1000 * building + 10 * level + place;

export const buildings = Object.fromEntries(
  buildingIds.map((id) => [
    id,
    Object.fromEntries(
      oneTo(BUILDING_LEVELS).map((level) => [
        level,
        {
          id,
          level,
          type: [effectId(id, level, 1), effectId(id, level, 2)],
          cost: level < BUILDING_LEVELS ? [amountOf("timber", 10 * level)] : [],
          time: level < BUILDING_LEVELS ? roundToSignificant(minutesOf(level)) : 0,
        },
      ]),
    ),
  ]),
);

/** `Number`: the limit of free manure. */
export enum EffectKind {
  Number = 1,
  Harvest = 2,
  Attribute = 3,
}

const attributeEffect = (id: FightAttrType, value: number, desc: string) => ({
  type: EffectKind.Attribute,
  effect1: 0,
  effect2: [{ id, value }],
  desc,
});

const effectsOf = (building: Building, level: number) =>
  building === Building.Wheel
    ? [
        { type: EffectKind.Harvest, effect1: 300 * level, effect2: [], desc: "花果产量" },
        {
          type: EffectKind.Number,
          effect1: REFILL.manure + level - 1,
          effect2: [],
          desc: "普通肥料自动补充上限",
        },
      ]
    : [
        attributeEffect(FightAttrType.attackPercent, 200 * level, "攻击加成"),
        attributeEffect(FightAttrType.hpPercent, 200 * level, "生命加成"),
      ];

export const effects = buildingIds.flatMap((building) =>
  oneTo(BUILDING_LEVELS).flatMap((level) =>
    effectsOf(building, level).map((effect, i) => ({ id: effectId(building, level, i + 1), ...effect })),
  ),
);

/** Of a typical player. */
const levelCurve = piecewiseLinear([
  [opensAt.manor, 1],
  [opensAt.manor + 4, 4],
  [opensAt.manor + 30, 8],
  [280, LEVELS],
]);
export const levelAt = (chapter: number) =>
  Math.min(LEVELS, Math.max(1, Math.floor(levelCurve(Math.max(chapter, opensAt.manor)))));
export const buildingLevelAt = (chapter: number) =>
  Math.min(BUILDING_LEVELS, Math.max(1, Math.floor(levelAt(chapter) / 2)));

export const bedsAt = (level: number) => BEDS.filter((from) => from <= level).length;
