/**
 * Describes window states for a client, some of them reached by taps as a player would reach them.
 * An entry may pass fixed arguments, for example from `kind`, or bring up the window itself in
 * `open`.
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
  "CollectionUpgradeView:plans": {
    player: "everything",
    // Going through slot 5 lets `openSlot` supply the arguments.
    async open(client) {
      await client.tap("MainUIView", "equipPanel.equipTemp1");
      await client.tap("CollectionView", "win.cell5");
    },
  },
  CollectionLookView: {},
  "CollectionLookView:folded": {
    async after(client) {
      for (const row of [0, 1, 2] as const) await client.tap("CollectionLookView", `list.${row}.head`);
    },
  },
  CollectionGetView: {
    // Actually finds a treasure, so the window shows what the reply contained.
    async open(client) {
      await client.open("CollectionView");
      await client.tap("CollectionView", "win.btn_find");
    },
    after: (client) => client.wait(3),
  },
  CollectionNameEditView: { args: () => ({ id: 1 }) },
} satisfies Examples;
