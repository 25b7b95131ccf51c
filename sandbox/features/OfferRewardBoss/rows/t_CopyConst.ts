/*
 * Describes the bounty hunt in the list of copies, sorted by the chapter that opens it. The twenty
 * minutes in `desc` are plain text and must be kept equal to `HOURS.minutes`.
 */
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { COPY_TICKETS, opensAt } from "../../../balance";
import { goods } from "../../../currenciesAndMaterials";
import type { CopyConst } from "../../Copy/dungeons";
import { COPY } from "../offerBossBalance";

export default [
  {
    id: COPY,
    name: "首领悬赏",
    desc: "每个整点，独目山魈现身二十分钟。<br>按当日最高伤害排名，次日发放赏金。",
    cointype: goods.feathers.code,
    moduleid: ModuleId.OfferEnterView.id,
    sort: opensAt.offerBoss,
    itemId: goods.offerTickets.code,
    ticket: COPY_TICKETS,
    frequency: 0,
  },
] satisfies CopyConst[];
