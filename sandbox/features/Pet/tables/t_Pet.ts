import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import {
  duplicatesToLevelUp,
  LAST_PET_LEVEL_PRICE,
  oneTo,
  ownedBonus,
  petDamageRate,
  ROSTER_LEVELS,
} from "../../../balance";
import { table } from "../../../table";
import { pets } from "../pets";

/** In percent of the drawing. */
const SIZE_IN_BATTLE = 28;

/** `ownAtt`: for owning the pet, whether or not it is in the squad. The server raises HP by the same percentage. */
export default table({
  key: "id",
  refers: { itemId: "t_item", skill: "t_skill", squadSkill: "t_skill" },
  rows: pets.map(({ id, item, name, figure, quality, tag, attack, speed, blow, gift }) => ({
    id,
    name,
    itemId: item,
    quality,
    sort: id,
    maxLevel: ROSTER_LEVELS.pets,
    model: figure,
    scale: SIZE_IN_BATTLE,
    tag: [tag],
    ownAtt: [{ id: FightAttrType.attackPercent, value: ownedBonus.pets(quality).first }],
    ownAttLevel: ownedBonus.pets(quality).step,
    skill: attack.id,
    attSpeed: speed,
    attPara: blow,
    levelPara: Math.round((blow * petDamageRate.growth) / 100),
    squadSkill: gift.id,
    squadSkillDesc: gift.says ?? "",
    specialSign: "",
  })),
});

export const t_PetLevel = table({
  key: "level",
  rows: oneTo(ROSTER_LEVELS.pets - 1).map((level) => ({
    level,
    cost: (level === ROSTER_LEVELS.pets - 1 ? LAST_PET_LEVEL_PRICE : 1) * duplicatesToLevelUp(level),
  })),
});
