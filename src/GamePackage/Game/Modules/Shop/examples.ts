/*
 * Opens the shop page at its top, or scrolled to the section of one of two activity types.
 */
import { ActivityType } from "#game";

const page = "ShopView";

export default {
  "SummonMainView:diamonds": { args: { page } },
  "SummonMainView:stalls": { player: "everything", args: { page, type: ActivityType.SpeedUpTickets } },
  "SummonMainView:lastStalls": { player: "everything", args: { page, type: ActivityType.WarriorSpiritShop } },
} satisfies Examples;
