/*
 * Finds the simulated player a guild and then works through its daily chores in one visit: help
 * and donation, the trial ground, and the science tree. Red dots decide which parts are done, and
 * they are read again at each step, because joining or finishing one part can light or clear
 * others. Each part starts from the court and has to return there, as the next one looks for its
 * buttons on that view.
 */
import { ModelManager } from "#game";
import { MINUTE } from "../../visitor/Visitor";
import { backTo } from "../answers";
import { type Finger, PAGE } from "../Finger";
import { type Errands, red } from "./Errand";

const COURT = "GuildMainView";
const HALL = "GuildInfoView";
const GROUND = "GuildTrialView";

const isMember = () => ModelManager.GuildModel.guildHave;
const back = (finger: Finger) => () => backTo(finger, COURT);

/** Joins whatever guild takes anybody, and does a member's duties from then on. */
export const guild: Errands = {
  guild: {
    module: "Guild",
    every: 15 * MINUTE,
    // A player without a guild is always due and so keeps trying to join; a member comes only for
    // a red dot.
    isDue: () => !isMember() || red("M_GUILD")(),
    async run(finger) {
      await finger.page(PAGE.guild);
      if (!isMember()) {
        await finger.tap("GuildListView", "gate.btn_join");
        // Membership has to arrive before the dots below are read, or the duties would wait for
        // the next visit.
        await finger.wait(3);
      }
      if (red("M_GUILD_SIGN")()) {
        await finger.enter(COURT, "cmp.btn_home");
        await finger.tapWhileRed(HALL, "btn_help", async () => {
          await finger.wait();
          await finger.tap("GuildHelpView", "btn_help");
          await backTo(finger, HALL);
        });
        // The first of the day is free.
        await finger.enter(HALL, "btn_donate");
        await finger.tap("GuildDonateView", "btn_donate");
        await backTo(finger, COURT);
      }
      if (red("M_GUILD_BOSS")()) {
        await finger.enter(COURT, "cmp.btn_yuanz");
        while (red("M_GUILD_fightNum")()) {
          await finger.enter(GROUND, "btn_go");
          await backTo(finger, GROUND);
        }
        await finger.tapWhileRed(GROUND, "stage.btn_test", async () => {
          await finger.wait();
          // Runs after every tap on the stage button. A grey button means that there is nothing to
          // take from that box, so it is passed over.
          for (const box of ["high", "normal"] as const) {
            if (finger.see("GuildTrialBoxView", `${box}.btn_get`)?.grayed) continue;
            await finger.enter("GuildTrialBoxView", `${box}.btn_get`);
            await backTo(finger, "GuildTrialBoxView");
          }
          await backTo(finger, GROUND);
        });
        await backTo(finger, COURT);
      }
      await finger.tapWhileRed(COURT, "cmp.btn_keji", async () => {
        await finger.wait();
        const tree = "GuildScienceView";
        for (const kind of [1, 2] as const) {
          const canRead = red(`V_GuildScience_upgrade_${kind}`);
          if (!canRead()) continue;
          await finger.tap(tree, `tree.btn_tab${kind}`);
          // Stops at whichever comes first: the dot goes out, the upgrade button disappears, or 30
          // levels are done. The last two keep a dot that stays lit from holding the player here.
          for (let levels = 0; levels < 30 && canRead(); levels++) {
            if (!finger.see(tree, "tree.btnPanel.btn_upgrade")) break;
            await finger.tap(tree, "tree.btnPanel.btn_upgrade");
          }
        }
        await back(finger)();
      });
    },
  },
};
