/*
 * Describes how to bring each window of the event onto the screen with suitable data. The windows
 * share one setup for the first event type; the running light uses the second type and has to be
 * started by taps.
 */
import { ActivityMap, ActivityType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const { Dunhuang, Dunhuang2 } = ActivityType;

/** With tokens for draws. */
const during = (type: ActivityType) => async (client: ClientDriver) => {
  await client.command("Activity", type, 2);
  await client.give(58001, 46);
};
/**
 * Returns a function, so the configuration is looked up when the window opens and not when this
 * module loads.
 */
const args = (type: ActivityType) => () => ({ activityConfig: ActivityMap.actConfigByActType[type] });
const shown = { player: "everything", before: during(Dunhuang), args: args(Dunhuang) } as const;

export default {
  ActTreasureView: shown,
  "ActTreasureView:running": {
    ...shown,
    before: during(Dunhuang2),
    open: async (client) => {
      const view = await client.open("ActTreasureView", args(Dunhuang2)());
      // With the box selected, the reward would appear at once and no light would run, so it is
      // unticked first.
      if (view.ui.win.ui.checkBox.selected) await client.tap("ActTreasureView", "win.checkBox");
      await client.tap("ActTreasureView", "win.btn_one");
      await client.wait(1);
    },
  },
  ActTreasureTaskView: shown,
  ActTreasureGiftView: shown,
  ActTreasureRateView: shown,
} satisfies Examples;
