/*
 * Describes example screens of the den: `enter` prepares the client, then `after` digs, either for
 * 14 taps at most or until the marten appears and is tapped.
 */
import { opensAt } from "../../../../../sandbox/balance";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { digUntilMarten, pointOf } from "./testing";

const enter = async (client: ClientDriver) => {
  await client.command("Chapters", opensAt.mine + 1);
  await client.command("Mine", 520);
  await client.comeBack(1);
};

export default {
  TunnelView: { before: enter },
  "TunnelView:hunt": { before: enter, after: (client) => digUntilMarten(client, 14) },
  "TunnelView:caught": {
    before: enter,
    async after(client) {
      const marten = await digUntilMarten(client);
      await client.wait(0.5);
      // Compared with undefined, because place 0 is valid too.
      if (marten !== undefined) await client.tapAt(pointOf(marten));
    },
    strip: { frames: 12, every: 0.3 },
  },
  TunnelHelpView: {},
} satisfies Examples;
