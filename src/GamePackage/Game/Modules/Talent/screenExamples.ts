/**
 * Opens the talent page for screen examples, once on each tree's tab.
 */
export default {
  "PlayerMainView:talents": { args: { page: "TalentView" } },
  "PlayerMainView:highTalents": {
    player: "everything",
    args: { page: "TalentView" },
    after: (client) => client.tap("TalentView", "talentWin.btn_tab2"),
  },
} satisfies Examples;
