export default {
  ActivityLuckyPlateView: { player: "oneHour", before: (client) => client.command("Chapters", 60) },
  "ActivityLuckyPlateView:turning": {
    player: "everything",
    after: async (client) => {
      await client.tap("ActivityLuckyPlateView", "btn_lottery");
      await client.wait(2.4);
    },
  },
  "ActivityLuckyPlateView:pausing": {
    player: "everything",
    after: async (client) => {
      await client.tap("ActivityLuckyPlateView", "btn_lottery");
      await client.takeReward();
    },
  },
  ActivityLuckyPlateOddsView: { player: "everything" },
} satisfies Examples;
