/*
 * Lists the run championship among the dungeons, with its texts and currency. `sort` is the
 * chapter at which it opens, so a change in the balance also moves the entry.
 */
import { CopyType } from "../../../../src/GamePackage/Configs/GameDefType/CopyType";
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { opensAt } from "../../../balance";
import { goods } from "../../../currenciesAndMaterials";
import type { CopyConst } from "../../Copy/dungeons";

export default [
  {
    id: CopyType.RunChampionship,
    name: "极速狂飙",
    cointype: goods.gold.code,
    desc: "纵马穿过酷热的沙海，看谁跑得最远。<br>每期按里程排名，人人有宝箱。",
    moduleid: ModuleId.RunChampionship.id,
    sort: opensAt.runChampionship,
    itemId: 0,
    ticket: 0,
    frequency: 0,
  },
] satisfies CopyConst[];
