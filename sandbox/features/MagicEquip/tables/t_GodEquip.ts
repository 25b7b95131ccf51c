import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { MagicEquipType as Slot } from "../../../../src/GamePackage/Configs/GameDefType/MagicEquipType";
import { chapterOfStep, ladder, pointsOf, rounded } from "../../../balance";
import { amountOf } from "../../../catalogue";
import { table } from "../../../table";
import { magicPieces, STARS } from "../pieces";

const LEVELS = 50;
const SLOTS = Slot.Shoe;
const RANKS = magicPieces.length / SLOTS;
/** The part of the system's points that strengthening gives; the pieces themselves have the rest. */
const STRENGTHENING = 0.4;

type Kind = "attack" | "hp" | "defense";

/** What a piece holds: the weapon strikes, the others protect. */
const kindsOf = (slot: Slot): Kind[] => (slot === Slot.Attack ? ["attack"] : ["hp", "defense"]);
const holders = { attack: 1, hp: SLOTS - 1, defense: SLOTS - 1 };

const rankChapter = chapterOfStep("magicEquipment", RANKS);
const levels = ladder("magicEquipment", LEVELS, "magicDust", { spends: 1 / SLOTS, gives: STRENGTHENING });

export default table({
  key: "code",
  refers: { code: "t_item", nextId: "t_item" },
  rows: magicPieces.map(({ code, slot, stage, stars, name, next }) => {
    const rank = (stage - 1) * STARS + stars;
    return {
      code,
      name,
      stars,
      nextId: next,
      upLevelNum: 3,
      decompose: [amountOf("magicDust", 5 * rank * rank)],
      condition: [] as { type: number; val: number }[],
      baseAttr: kindsOf(slot).map((kind) => {
        const value =
          ((1 - STRENGTHENING) * pointsOf("magicEquipment", rankChapter(rank))[kind]) / holders[kind];
        return {
          attrId: FightAttrType[kind],
          multiple: rank,
          minVal: rounded(value * 0.9),
          maxVal: rounded(value * 1.1),
        };
      }),
      specialRandom: stage - 1,
      skillIds: [] as number[],
    };
  }),
});

/** By slot and level: what the level costs. */
export const t_GodEquipStrengthen = Object.fromEntries(
  Array.from({ length: SLOTS }, (_, slot) => [
    slot + 1,
    Object.fromEntries(
      levels.map(({ step, price }) => [step, { level: step, cost: [amountOf("magicDust", price)] }]),
    ),
  ]),
);

/** What a level adds, times the piece's `multiple`, which is its rank. */
export const t_GodEquipAttrGroup = Object.fromEntries(
  levels.map((level) => {
    const rank = 1 + ((RANKS - 1) * (level.step - 1)) / (LEVELS - 1);
    const kinds: Kind[] = ["attack", "hp", "defense"];
    return [
      level.step,
      kinds.map((kind) => ({
        attrId: FightAttrType[kind],
        value: [rounded(level[kind] / holders[kind] / rank, 3)],
      })),
    ];
  }),
);

/** Up to which quality pieces are offered for breaking down. */
export const t_GodEquipMenu = table({
  key: "id",
  rows: ["精品及以下", "极品及以下", "仙品及以下", "全部"].map((show, i) => ({
    id: i + 1,
    show,
    level: 5 + i,
  })),
});
