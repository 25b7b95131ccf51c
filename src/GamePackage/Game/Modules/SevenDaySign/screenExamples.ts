/*
 * Brings a client to the sign-in window after one to seven sign-ins, one example for each. The
 * activity is started first, then every day is signed by the timer.
 */
import { ActivityType, DAY } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const afterSignIns = (days: number) => async (client: ClientDriver) => {
  await client.command("Activity", ActivityType.SevenDaySign, 2);
  for (let day = 1; day <= days; day++) {
    if (day > 1) await client.skip(DAY);
    // Longer than the 1.25 seconds after which the window signs in by itself.
    await client.wait(2);
  }
};

export default {
  SevenDaySignView: { before: afterSignIns(1) },
  "SevenDaySignView:second": { before: afterSignIns(2) },
  "SevenDaySignView:third": { before: afterSignIns(3) },
  "SevenDaySignView:fourth": { before: afterSignIns(4) },
  "SevenDaySignView:fifth": { before: afterSignIns(5) },
  "SevenDaySignView:sixth": { before: afterSignIns(6) },
  "SevenDaySignView:seventh": { before: afterSignIns(7) },
} satisfies Examples;
