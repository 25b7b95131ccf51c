/*
 * Prepares two screens of the basin, before and after a draw, both with 200 coupons.
 */
import { ActivityType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

async function startEvent(client: ClientDriver) {
  await client.command("Activity", ActivityType.TreasureBasin, 2);
  await client.give("Coupon", 200);
}

export default {
  TreasureBasinView: { player: "everything", before: startEvent },
  "TreasureBasinView:pick": {
    player: "everything",
    before: startEvent,
    after: async (client) => {
      await client.tap("TreasureBasinView", "win.btn_bet");
      // The farthest slot takes about 4.4 seconds and the pause 0.7, so the reward is showing.
      await client.wait(5.2);
    },
  },
} satisfies Examples;
