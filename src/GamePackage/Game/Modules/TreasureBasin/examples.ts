/*
 * Sets up two pictures of the basin, one untouched and one after a draw.
 */
import { ActivityType } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

async function during(client: Visitor) {
  await client.command("Activity", ActivityType.TreasureBasin, 2);
  await client.give("Coupon", 200);
}

export default {
  TreasureBasinView: { player: "everything", before: during },
  "TreasureBasinView:pick": {
    player: "everything",
    before: during,
    after: async (client) => {
      await client.tap("TreasureBasinView", "win.btn_bet");
      // Covers the longest run, 2115 / 480 or about 4.4 seconds, plus 0.7.
      await client.pass(5.2);
    },
  },
} satisfies Examples;
