/*
 * Prepares example screens for the day-buy windows: both start the activity and pick gifts first,
 * and the second also taps its way to the gift chooser.
 */
import { ActivityType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const activityType = ActivityType.SelectBuy;

async function startEvent(client: ClientDriver) {
  // The selection below needs a running activity, so this comes first.
  await client.command("Activity", activityType, 2);
  await client.request("Activity_SelectBuy_Select", { activityType, id: 3, selectIndex: [1, 5] });
}

export default {
  DayBuyView: { player: "everything", before: startEvent },
  DayBuyChoseGiftView: {
    player: "everything",
    before: startEvent,
    open: async (client) => {
      await client.open("DayBuyView");
      await client.tap("DayBuyView", "win.list_task.2.list_chose.0.btn_touch");
    },
  },
} satisfies Examples;
