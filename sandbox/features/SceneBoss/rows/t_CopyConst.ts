/*
 * Supplies the single dungeon row for the boss valleys. The daily kill counts in `desc` are plain
 * text, so they don't follow a change of the real limits.
 */
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { goods } from "../../../currenciesAndMaterials";
import type { CopyConst } from "../../Copy/dungeons";
import { COPY } from "../valleys";

export default [
  {
    id: COPY,
    name: "野外首领",
    desc: "与众人合力挑战山谷里的巨兽。<br>每天前三次击败有首领奖励，首领卡再加两次。",
    cointype: goods.mountFragments.code,
    moduleid: ModuleId.SceneBoss.id,
    sort: 0,
    itemId: 0,
    ticket: 0,
    frequency: 0,
  },
] satisfies CopyConst[];
