/*
 * Sets up the career page and windows in the states to be shown, at the first careers as well as
 * the last.
 */
import { DynamicConfigData } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const page = { page: "CareerInfoView" };

/**
 * Resets the career and repeats the given path. The ids must be in order from the first choice,
 * since each transfer has to lead to a successor. The path ending in 1342 leaves one career to go.
 */
const having = (...path: number[]) => ({
  player: "everything" as const,
  async before(client: ClientDriver) {
    await client.request("Career_Reset", {});
    for (const id of path) await client.request("Career_Transfer", { id });
    await client.comeBack();
  },
});

export default {
  "PlayerMainView:career": { args: page },
  "PlayerMainView:lastCareer": { player: "everything", args: page },
  CareerSelectView: { player: "fresh", after: (client) => client.tap("CareerSelectView", "careerlist.2") },
  CareerUpgradeView: {},
  "CareerUpgradeView:second": { after: (client) => client.tap("CareerUpgradeView", "role2.touch") },
  CareerUpgrade1View: having(1310, 1322, 1332, 1342),
  CareerUpView: {
    args: { isUp: true, fromCareer: 1141, toCareer: 1151 },
    // The old hero is gone after 2.3 seconds at the latest, and the window closes by 5.
    after: (client) => client.wait(2.6),
  },
  "CareerUpView:light": {
    args: { isUp: true, fromCareer: 1141, toCareer: 1151 },
    strip: { frames: 16, every: 0.3 },
  },
  CareerPreView: {},
  "CareerPreView:end": { player: "everything" },
  CareerDetailView: {
    args: () => ({ career: DynamicConfigData.t_Career[1142] }),
    after: (client) => client.tap("CareerDetailView", "CareerInfo.skillInfo.skilllist.1"),
  },
} satisfies Examples;
