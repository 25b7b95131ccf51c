/*
 * Describes the team dungeon in one row: its texts, main reward, ticket item and number of
 * tickets. The id and the amounts come from shared constants, so the row follows the balance.
 */
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { COPY_TICKETS, opensAt } from "../../../balance";
import { goods } from "../../../currenciesAndMaterials";
import type { CopyConst } from "../../Copy/dungeons";
import { TEAM_DUNGEON } from "../teamDungeonBalance";

export default [
  {
    id: TEAM_DUNGEON,
    name: "同心关",
    desc: "三人结伴，各守一路，不让怪物冲进关门。<br>产出洗炼石、洗炼锁和符石。",
    cointype: goods.washStones.code,
    moduleid: ModuleId.Copy_5.id,
    sort: opensAt.teamCopy,
    itemId: goods.teamCopyTickets.code,
    ticket: COPY_TICKETS,
    frequency: 0,
  },
] satisfies CopyConst[];
