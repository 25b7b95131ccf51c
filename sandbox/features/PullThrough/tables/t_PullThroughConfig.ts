import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { ModuleOpenConditionType } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { curve } from "../../../balance";
import { table } from "../../../table";

const CYCLES = 5;
/** Eight stages lead up to the breakthrough. */
const stages = ["涌泉", "三阴交", "足三里", "气海", "神阙", "膻中", "大椎", "百会", "渡劫"];
const price = curve(50, 20_000, CYCLES * stages.length);

export default table({
  key: "id",
  rows: Array.from({ length: CYCLES * stages.length }, (_, i) => {
    const cycle = Math.floor(i / stages.length) + 1;
    return {
      id: i + 1,
      cycle,
      name: stages[i % stages.length],
      attr: [
        { id: FightAttrType.attackPercent, value: 50 * (i + 1) },
        { id: FightAttrType.hpPercent, value: 50 * (i + 1) },
      ],
      condition: [{ type: ModuleOpenConditionType.Grade, val: 2 * cycle }],
      expend: [{ type: GameResType.Money, code: MoneyType.TalentBreak, amount: price(i + 1) }],
    };
  }),
});
