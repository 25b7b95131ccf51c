/*
 * Builds two tables of the handbook: the sets of skills and pets, and the levels of resonance. The
 * lists of names are turned into rows by looking up their members among the skills and pets, whose
 * quality decides the stars and bonuses of the set. The second table is scaled to the sum of all
 * stars in the first, so a change to any set also moves the thresholds of resonance.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { WikiType } from "../../../../src/GamePackage/Configs/GameDefType/WikiType";
import type { PetKind } from "../../../art/figures/pets";
import { bonusAttributes } from "../../../attributesFromBalance";
import { bonusOf, CHAPTERS, HANDBOOK, oneTo } from "../../../balance";
import { table } from "../../../table";
import { type EquippableSkillName, equipSkills } from "../../Battle/skills/equippableSkills";
import { pets } from "../../Pet/pets";

// biome-ignore format: a table
const SKILL_SETS: [name: string, ...members: EquippableSkillName[]][] = [
  ["入门四符", "fireball", "icicles", "gust", "boulder"],
  ["行走江湖", "poisonJar", "thunderclap", "knives", "spring"],
  ["冰火两重", "fireball", "icicles", "firePalm", "frostRay"],
  ["攻守有度", "whirlwind", "arrows", "goldenBell"],
  ["草木有灵", "spring", "bamboo", "butterflies"],
  ["沙场点兵", "stoneGuard", "warDrum", "judgement"],
  ["箭无虚发", "knives", "arrows", "arrowRain"],
  ["镜中风雪", "firebird", "snowfall", "mirror"],
  ["山呼海啸", "tide", "tiger", "mountain"],
  ["莲台剑影", "bloodLotus", "swordRing", "goldenBody"],
  ["星火燎原", "firebird", "starfall", "inferno"],
  ["龙吟九霄", "thunderclap", "dragon", "thunderstorm"],
];

// biome-ignore format: a table
const PET_SETS: [name: string, ...members: PetKind[]][] = [
  ["村口旧识", "rabbit", "pigeon", "frog"],
  ["雨后山林", "fox", "bee", "mushroom"],
  ["不紧不慢", "frog", "turtle", "snail"],
  ["夜半来信", "pigeon", "owl", "fox"],
  ["深山采药", "bee", "mushroom", "ginseng"],
  ["竹林较艺", "rabbit", "panda", "crab"],
  ["虎鹤双形", "tiger", "crane"],
  ["挑灯夜读", "owl", "firefly", "inkling"],
  ["喜气临门", "carp", "lion", "ginseng"],
  ["花间争艳", "bee", "moth", "peacock"],
  ["云中漫步", "crane", "ram", "fawn"],
  ["水火相济", "carp", "ember", "dragon"],
];

const { setLevels: maxLevel, setBonus, resonanceLevels, resonanceShare } = HANDBOOK;

type Member = { id: number; quality: number };

/**
 * The id comes from the type and the place in the list: the seventh pet set, the tiger and the
 * crane, is 100 * 3 + 6 + 1 = 307. Players' levels are stored under these ids, so new sets belong
 * at the end of a list; one inserted earlier would pass its neighbours' levels on to other sets.
 */
function entry(type: WikiType, index: number, name: string, members: Member[]) {
  // The best member sets the quality of the whole set. A quality of 5 gives 3 stars a level, one
  // of 4 gives 2.
  const quality = Math.max(...members.map((member) => member.quality));
  // Neighbouring sets alternate between attack and health. For 307, 6 + 3 is odd, which gives
  // health.
  const attribute = (index + type) % 2 ? FightAttrType.hpPercent : FightAttrType.attackPercent;
  return {
    id: 100 * type + index + 1,
    type,
    name,
    itemId: members.map(({ id }) => id),
    maxLevel,
    starNum: Math.ceil(quality / 2),
    attLevel: [{ id: attribute }],
    attLevel2: oneTo(maxLevel).map((level) => ({ id: attribute, value: setBonus(quality, level) })),
  };
}

/**
 * `filter` goes through the skills or pets, so the members in `itemId` follow the order of those
 * lists and not the order of the names above.
 */
const entries = [
  ...SKILL_SETS.map(([name, ...looks], index) =>
    entry(
      WikiType.Skill,
      index,
      name,
      equipSkills.filter(({ design }) => looks.some((look) => look === design.look)),
    ),
  ),
  ...PET_SETS.map(([name, ...figures], index) =>
    entry(
      WikiType.Pet,
      index,
      name,
      pets.filter(({ figure }) => figures.includes(figure)),
    ),
  ),
];

export default table({ key: "id", rows: entries });

/**
 * The stars of a player with every set at its maximum; a set with 3 stars and 10 levels would add
 * 30.
 */
const allStars = entries.reduce((sum, { starNum, maxLevel }) => sum + starNum * maxLevel, 0);

/**
 * Levels of resonance, the bonus for the stars that upgraded sets give. The highest level needs all stars. `att`
 * contains a level's total attributes.
 */
export const t_WikiAtt = table({
  key: "level",
  rows: oneTo(resonanceLevels).map((level) => {
    // The powers make stars and bonus grow unevenly. Halfway up, a level needs about 31% of the
    // stars (0.5 ** 1.7) and gives about 45% of the full bonus (0.5 ** 1.15), which is then
    // rounded to a multiple of 5: 43 becomes 45.
    const share = level / resonanceLevels;
    return {
      level,
      star: Math.round(allStars * share ** 1.7),
      att: bonusAttributes(
        5 * Math.round((resonanceShare * bonusOf("handbook", CHAPTERS) * share ** 1.15) / 5),
      ),
    };
  }),
});
