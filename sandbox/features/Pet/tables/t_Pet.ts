import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { upTo } from "../../../balance";
import { table } from "../../../table";
import { pets } from "../pets";

const LEVELS = 60;
/** Percent of its drawing. */
const SIZE_IN_BATTLE = 28;

/**
 * Owning a pet strengthens the player, placed or not; all give the same attribute, and the server as much life. With
 * the tickets of a player on time they come to about `bonusOf("pets", chapter)`.
 */
export default table({
  key: "id",
  refers: { itemId: "t_item", skill: "t_skill", squadSkill: "t_skill" },
  rows: pets.map(({ id, item, name, figure, quality, tag, attack, speed, blow, gift }) => ({
    id,
    name,
    itemId: item,
    quality,
    sort: id,
    maxLevel: LEVELS,
    model: figure,
    scale: SIZE_IN_BATTLE,
    tag: [tag],
    ownAtt: [{ id: FightAttrType.attackPercent, value: 30 * quality }],
    ownAttLevel: 4 * quality,
    skill: attack.id,
    attSpeed: speed,
    attPara: blow,
    levelPara: Math.round(blow / 100),
    squadSkill: gift.id,
    squadSkillDesc: gift.says ?? "",
    specialSign: "",
  })),
});

/** Fragments for the next level: two at first, one more every other level. */
export const t_PetLevel = table({
  key: "level",
  rows: upTo(LEVELS - 1).map((level) => ({ level, cost: 2 + Math.floor((level - 1) / 2) })),
});
