/**
 * Opens the advice window for hero 2 and lets time pass.
 */
export default {
  HeroConfigRecommendationView: { args: { heroId: 2 }, after: (client) => client.pass(1) },
} satisfies Examples;
