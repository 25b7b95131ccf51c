/*
 * Shows both pedlar windows with the event running and both slots of pack 3 filled, with items 1
 * and 5. The window for choosing is reached by tapping a slot, which gives it real arguments.
 */
import { ActivityType } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

const activityType = ActivityType.SelectBuy;

async function during(client: Visitor) {
  await client.command("Activity", activityType, 2);
  await client.ask("Activity_SelectBuy_Select", { activityType, id: 3, selectIndex: [1, 5] });
}

export default {
  DayBuyView: { player: "everything", before: during },
  DayBuyChoseGiftView: {
    player: "everything",
    before: during,
    open: async (client) => {
      await client.open("DayBuyView");
      await client.tap("DayBuyView", "win.list_task.2.list_chose.0.btn_touch");
    },
  },
} satisfies Examples;
