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
} satisfies Examples;
