/*
 * Lists the shop page's example states, each reached by arguments that name the page and, for
 * goods, the section to scroll to.
 */
import { ActivityType } from "#game";

const page = "ShopView";

export default {
  "SummonMainView:paid": {
    args: { page },
    // The path leads through three nested lists: the first section, its first row, and the second
    // cell there.
    after: (client) => client.tap("ShopView", "rechargeList.0.rechargeList.0.rechargeList.1"),
  },
  "SummonMainView:diamonds": { args: { page } },
  "SummonMainView:stalls": { player: "everything", args: { page, type: ActivityType.SpeedUpTickets } },
  "SummonMainView:lockedWares": { args: { page, type: ActivityType.FairyStone } },
  "SummonMainView:lastStalls": { player: "everything", args: { page, type: ActivityType.WarriorSpiritShop } },
} satisfies Examples;
