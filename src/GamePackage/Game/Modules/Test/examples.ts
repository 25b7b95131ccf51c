/**
 * Lists the states in which the test windows are to be shown. A name after the colon marks a
 * further state of the same window, which `after` reaches by acting on the open window.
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
  TestSpineView: { after: (client) => client.pass(1) },
  SpineTestView: { after: (client) => client.pass(1) },
  ItemCellTestView: {},
  TestAdView: {},
  NetTestView: {},
  TestView: {},
} satisfies Examples;
