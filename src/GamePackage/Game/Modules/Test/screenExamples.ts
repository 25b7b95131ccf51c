/**
 * Lists the states in which the test windows are to be shown; keys with a colon add further states
 * of a window, reached through `after`.
 */
export default {
  CardTestView: {},
  "CardTestView:search": {
    async after(client) {
      await client.type("CardTestView", "com_title.txt_search", "Boss");
      await client.tap("CardTestView", "com_title.btn_search");
      await client.tap("CardTestView", "list_btn.25");
    },
  },
  "CardTestView:packages": {
    async after(client) {
      (await client.screen("CardTestView")).clientHandler("packRef");
    },
  },
  GMView: {},
  GameHelpTestView: {},
  TestSpineView: { after: (client) => client.wait(1) },
  SpineTestView: {
    async after(client) {
      // Row 4 follows the four groups of effects and plays them all.
      await client.tap("SpineTestView", "list_btn.4");
      await client.wait(1);
    },
  },
  ItemCellTestView: {},
  "ItemCellTestView:hero": { after: (client) => client.tap("ItemCellTestView", "list_btn.1") },
  TestAdView: {},
  NetTestView: {},
  TestView: {},
} satisfies Examples;
