/*
 * Lists the career page and windows with the arguments or players they need. The details also tap
 * a skill slot, so that its text is open.
 */
import { DynamicConfigData } from "#game";

export default {
  "PlayerMainView:career": { args: { page: "CareerInfoView" } },
  CareerSelectView: { player: "fresh" },
  CareerUpgradeView: {},
  CareerUpgrade1View: {},
  CareerUpView: { args: { isUp: true, fromCareer: 1001, toCareer: 1310 } },
  CareerPreView: { player: "everything" },
  CareerDetailView: {
    args: () => ({ career: DynamicConfigData.t_Career[1121] }),
    after: (client) => client.tap("CareerDetailView", "CareerInfo.skillInfo.skilllist.1"),
  },
} satisfies Examples;
