import { EquipType } from "../../../../src/GamePackage/Configs/GameDefType/EquipType";
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { LEVELS, QUALITY_STEP, rounded } from "../../../balance";
import { table } from "../../../table";
import { pieces, QUALITIES } from "../pieces";

export default table({
  key: "id",
  refers: { itemId: "t_item" },
  rows: pieces.map(({ code, part, quality, name, careerNames }) => {
    const isWeapon = part === EquipType.Attack;
    const attribute = isWeapon ? FightAttrType.attack : FightAttrType.hp;
    const value = rounded((isWeapon ? 10 : 100) * QUALITY_STEP ** (quality - 1));
    const effect = [{ id: attribute, value }];
    const perLevel = [{ value: Math.max(1, Math.round(value / 10)) }];
    const [name1, name2, name3] = careerNames;
    return {
      id: code,
      itemId: code,
      name,
      quality,
      part,
      type: part,
      maxLevel: LEVELS,
      Career: isWeapon ? 1 : 0,
      CareerName: isWeapon ? [{ name1, name2, name3 }] : [],
      appearance: isWeapon ? [{ appearanceId: quality }] : [],
      icon: `piece${code}`,
      // The best pieces sparkle.
      effec1: quality === QUALITIES ? 1 : 0,
      ownSkill: effect,
      ownSkillLevel: perLevel,
      ownSkillPara: 0,
      selfSkill: effect,
      selfSkillLevel: perLevel,
      selfSkillPara: 0,
    };
  }),
});

export const t_EquipConst = table({ key: "id", rows: [{ id: 0, schemeCount: 3 }] });
