/*
 * Joins a guild if the simulated player has none, then does what the red dots ask for: help and
 * donation, trial fights and their boxes, and research. The parts run one after the other from the
 * guild's main window, so a part that opens another window goes back there at its end.
 */
import { ModelManager } from "#game";
import { MINUTE } from "../../driver/ClientDriver";
import { type Finger, PAGE } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { hasRedDot, type Routines } from "./Routine";

const GUILD_VIEW = "GuildMainView";
const INFO_VIEW = "GuildInfoView";
const TRIAL_VIEW = "GuildTrialView";

const isMember = () => ModelManager.GuildModel.guildHave;
const back = (finger: Finger) => () => returnToWindow(finger, GUILD_VIEW);

export const guild: Routines = {
  guild: {
    module: "Guild",
    every: 15 * MINUTE,
    isDue: () => !isMember() || hasRedDot("M_GUILD")(),
    async run(finger) {
      await finger.page(PAGE.guild);
      if (!isMember()) {
        // Joins any guild that needs no approval.
        await finger.tap("GuildListView", "gate.btn_join");
        await finger.wait(3);
      }
      // Asked after joining, so that a new member can go on with these parts in the same visit.
      if (hasRedDot("M_GUILD_SIGN")()) {
        await finger.enter(GUILD_VIEW, "cmp.btn_home");
        await finger.tapWhileRed(INFO_VIEW, "btn_help", async () => {
          await finger.wait();
          await finger.tap("GuildHelpView", "btn_help");
          await returnToWindow(finger, INFO_VIEW);
        });
        // The first donation of the day is free.
        await finger.enter(INFO_VIEW, "btn_donate");
        await finger.tap("GuildDonateView", "btn_donate");
        await returnToWindow(finger, GUILD_VIEW);
      }
      if (hasRedDot("M_GUILD_BOSS")()) {
        await finger.enter(GUILD_VIEW, "cmp.btn_yuanz");
        // This loop has no count of its own: it relies on the dot going out when the fights are
        // used up.
        while (hasRedDot("M_GUILD_fightNum")()) {
          await finger.enter(TRIAL_VIEW, "btn_go");
          await returnToWindow(finger, TRIAL_VIEW);
        }
        await finger.tapWhileRed(TRIAL_VIEW, "stage.btn_test", async () => {
          await finger.wait();
          for (const box of ["high", "normal"] as const) {
            // Skips a box with a grey button. If the button isn't found at all, `grayed` is
            // undefined and the tap is still tried.
            if (finger.see("GuildTrialBoxView", `${box}.btn_get`)?.grayed) continue;
            await finger.enter("GuildTrialBoxView", `${box}.btn_get`);
            await returnToWindow(finger, "GuildTrialBoxView");
          }
          await returnToWindow(finger, TRIAL_VIEW);
        });
        await returnToWindow(finger, GUILD_VIEW);
      }
      await finger.tapWhileRed(GUILD_VIEW, "cmp.btn_keji", async () => {
        await finger.wait();
        const tree = "GuildScienceView";
        for (const kind of [1, 2] as const) {
          const canUpgrade = hasRedDot(`V_GuildScience_upgrade_${kind}`);
          if (!canUpgrade()) continue;
          await finger.tap(tree, `tree.btn_tab${kind}`);
          for (let levels = 0; levels < 30 && canUpgrade(); levels++) {
            // The dot may be lit while the button is missing, so both are checked. One visit buys
            // at most 30 levels for a tab.
            if (!finger.see(tree, "tree.btnPanel.btn_upgrade")) break;
            await finger.tap(tree, "tree.btnPanel.btn_upgrade");
          }
        }
        await back(finger)();
      });
    },
  },
};
