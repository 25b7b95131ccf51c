/**
 * Describes states in which the treasure windows can be shown, keyed by window name with an
 * optional suffix after a colon. Entries choose a player, arguments and steps to run around the
 * opening; `kind` builds the arguments for one main type in loadout 1.
 */
const kind = (mainType: number) => () => ({ mainType, squadId: 1, name: "方案一" });

export default {
  CollectionMainView: {
    player: "everything",
    after: (client) => client.tap("CollectionMainView", "tabBar.0"),
  },
  CollectionView: { before: (client) => client.give("Spade", 300) },
  "CollectionView:empty": { player: "fresh" },
  CollectionUpgradeView: { args: kind(2) },
  "CollectionUpgradeView:highest": { player: "everything", args: kind(1) },
  "CollectionUpgradeView:bells": { player: "everything", args: kind(3) },
  "CollectionUpgradeView:plans": { player: "everything", args: kind(5) },
  "CollectionUpgradeView:curios": { player: "everything", args: kind(6) },
  CollectionLookView: {},
  "CollectionLookView:folded": {
    // Rows start unfolded, so one tap on each heading folds it.
    async after(client) {
      for (const row of [0, 1, 2] as const) await client.tap("CollectionLookView", `list.${row}.head`);
    },
  },
  CollectionGetView: { args: () => ({ id: 603, level: 1 }), after: (client) => client.pass(1) },
  CollectionNameEditView: { args: () => ({ id: 1 }) },
} satisfies Examples;
