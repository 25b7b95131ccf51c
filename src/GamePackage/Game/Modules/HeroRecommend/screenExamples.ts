/*
 * Prepares example states of the recommendation window. Each entry gives the opening arguments and
 * what to do afterwards; the named variants also tap a tab once the window has had time to open.
 */
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const onPage = (page: 1 | 2, heroId = 2) => ({
  args: { heroId },
  after: async (client: ClientDriver) => {
    await client.wait(1);
    await client.tap("HeroConfigRecommendationView", `tabs.${page}`);
  },
});

export default {
  HeroConfigRecommendationView: { args: { heroId: 2 }, after: (client) => client.wait(1) },
  "HeroConfigRecommendationView:masters": onPage(1),
  "HeroConfigRecommendationView:squads": onPage(2),
  "HeroConfigRecommendationView:nobody": onPage(1, 4),
} satisfies Examples;
