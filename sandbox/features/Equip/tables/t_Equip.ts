/*
 * Turns the equipment catalogue into the rows of `t_Equip`, with a piece's code as both its row
 * key and its item, and sets the number of equipment plans.
 */
import { EquipType } from "../../../../src/GamePackage/Configs/GameDefType/EquipType";
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { pointAttributes } from "../../../attributesFromBalance";
import { PLAYER_LEVELS } from "../../../balance";
import { table } from "../../../table";
import { pieces, pointsOfPiece, QUALITIES } from "../equipmentCatalogue";

export default table({
  key: "id",
  refers: { itemId: "t_item" },
  rows: pieces.map(({ code, part, quality, name, careerNames }) => {
    const isWeapon = part === EquipType.Attack;
    // Takes the piece's points at level 1 and keeps a single attribute: attack for a weapon, HP
    // for anything else.
    const bonusWhenWorn = pointAttributes(pointsOfPiece(part, quality, 1)).filter(
      ({ id }) => id === (isWeapon ? FightAttrType.attack : FightAttrType.hp),
    );
    const [name1, name2, name3] = careerNames;
    return {
      id: code,
      itemId: code,
      name,
      quality,
      part,
      type: part,
      maxLevel: PLAYER_LEVELS,
      Career: isWeapon ? 1 : 0,
      CareerName: isWeapon ? [{ name1, name2, name3 }] : [],
      appearance: isWeapon ? [{ appearanceId: quality }] : [],
      icon: `piece${code}`,
      // 1: the icon sparkles.
      effec1: quality === QUALITIES ? 1 : 0,
      ownSkill: [{ id: 0, value: 0 }],
      ownSkillLevel: [{ value: 0 }],
      ownSkillPara: 0,
      selfSkill: bonusWhenWorn,
      selfSkillLevel: [{ value: 0 }],
      selfSkillPara: 0,
    };
  }),
});

/**
 * Plans are numbered from 1, so 3 allows plans 1 to 3 and a switch to plan 4 is refused.
 */
export const t_EquipConst = table({ key: "id", rows: [{ id: 0, schemeCount: 3 }] });
