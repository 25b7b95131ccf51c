export default {
  "ShopView:stalls": {
    player: "everything",
    after: async (client) => (await client.screen("ShopView")).ui.rechargeList.scrollToView(1, false, true),
  },
  "ShopView:lastStalls": {
    player: "everything",
    after: async (client) => (await client.screen("ShopView")).ui.rechargeList.scrollPane?.scrollBottom(),
  },
} satisfies Examples;
