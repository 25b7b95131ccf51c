export default {
  ActShareView: { player: "oneHour", args: { extraParams: { fromTask: true } } },
  "ActShareView:earned": {
    player: "everything",
    before: async (client) => {
      await client.request("Player_WeChatShare", {});
      await client.skip(2 * 60 * 60);
    },
  },
} satisfies Examples;
