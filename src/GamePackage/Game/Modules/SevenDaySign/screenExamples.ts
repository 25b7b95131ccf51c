import { ActivityType, DAY } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

/** State of the player after this number of daily sign-ins, each on its own day. */
const after = (days: number) => async (client: ClientDriver) => {
  await client.command("Activity", ActivityType.SevenDaySign, 2);
  for (let day = 1; day <= days; day++) {
    if (day > 1) await client.skip(DAY);
    await client.wait(2);
  }
};

export default {
  SevenDaySignView: { before: after(1) },
  "SevenDaySignView:second": { before: after(2) },
  "SevenDaySignView:third": { before: after(3) },
  "SevenDaySignView:fourth": { before: after(4) },
  "SevenDaySignView:fifth": { before: after(5) },
  "SevenDaySignView:sixth": { before: after(6) },
  "SevenDaySignView:seventh": { before: after(7) },
} satisfies Examples;
