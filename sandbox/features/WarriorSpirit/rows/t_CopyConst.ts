/*
 * Describes the spirit trial as a single dungeon row. Ticket, item and frequency are zero, in line
 * with the unlimited attempts that the description promises, and it sorts by the chapter that
 * opens spirits.
 */
import { CopyType } from "../../../../src/GamePackage/Configs/GameDefType/CopyType";
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { opensAt } from "../../../balance";
import { goods } from "../../../currenciesAndMaterials";
import type { CopyConst } from "../../Copy/dungeons";

export default [
  {
    id: CopyType.WarriorSpirit,
    name: "古寺夺宝",
    desc: "沿着山道逐层挑战古寺的守卫，不限次数。<br>登得越高，每日奖励越多。",
    cointype: goods.wishItems.code,
    moduleid: ModuleId.WarriorSpiritCopyView.id,
    sort: opensAt.spirits,
    itemId: 0,
    ticket: 0,
    frequency: 0,
  },
] satisfies CopyConst[];
