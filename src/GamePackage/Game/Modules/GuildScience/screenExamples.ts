/*
 * Shows the guild talent window on its first and second tab, for a member given both currencies
 * beforehand.
 */
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const member = {
  player: "everything",
  before: async (client: ClientDriver) => {
    await client.give("GuildSci", 5000);
    await client.give("GuildSciBreak", 500);
    await client.open("GuildMainView");
  },
} as const;

export default {
  GuildScienceView: member,
  "GuildScienceView:high": { ...member, after: (client) => client.tap("GuildScienceView", "tree.btn_tab2") },
} satisfies Examples;
