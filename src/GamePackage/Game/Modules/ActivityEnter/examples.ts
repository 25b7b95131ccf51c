/**
 * Lists example openings of three windows; `page` selects the tab to start on.
 */
export default {
  ActivityEnterView: {},
  "ActivityEnterView:passes": { args: { page: "WarOrderMainView" } },
  "ActivityEnterView:allPasses": { player: "everything", args: { page: "WarOrderMainView" } },
  MainLineRebateView: {},
  MainLineServerView: {},
} satisfies Examples;
