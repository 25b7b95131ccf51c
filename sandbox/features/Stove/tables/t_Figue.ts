/*
 * Turns each furnace skin into a table row. A skin without `bonus` gets no attributes and is
 * described as owned from the start; for the others the bonus is in hundredths of a percent, so
 * 250 reads as +2.5%.
 */
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { bonusAttributes } from "../../../attributesFromBalance";
import { table } from "../../../table";
import { furnaceSkins } from "../furnaceSkins";

export default table({
  key: "id",
  refers: { itemId: "t_item" },
  rows: furnaceSkins.map(({ id, item, spine, name, quality, bonus, sound = "music_yinxiao" }) => ({
    id,
    itemId: item,
    icon: spine,
    name,
    quality,
    attr: bonus ? bonusAttributes(bonus) : [],
    desc: bonus ? `拥有后攻击、生命 +${bonus / 100}%` : "陪你初入江湖的老炉子",
    obtainDesc: bonus ? "完成主线任务获得" : "初始拥有",
    moduleOpenId: bonus ? ModuleId.mainWindow.id : 0,
    spine,
    spine2: "ronglu_zhuangbei",
    spine3: "ronglu_pinzhi",
    spine4: "ronglu_guang",
    scaleAndPos: [1, 0, 0],
    scale: 100,
    coordinate: [0, 0],
    soundName: sound,
  })),
});
