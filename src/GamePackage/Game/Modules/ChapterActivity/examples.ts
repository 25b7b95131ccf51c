/*
 * Sets up the chapter activity window in three states. They share the commands that run before it
 * opens, and differ in the tab tapped afterwards or in the player who is used.
 */
import { ActivityType } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

/** For somebody on time, in the midst of the road. */
const road = {
  player: "oneHour" as const,
  async before(client: Visitor) {
    await client.command("Chapters", 110);
    await client.command("Activity", ActivityType.ChapterTask, 2);
    await client.pass(1);
  },
};

export default {
  ChapterActivityView: road,
  "ChapterActivityView:packs": {
    ...road,
    after: (client) => client.tap("ChapterActivityView", "tabBar.1"),
  },
  "ChapterActivityView:done": { ...road, player: "everything" },
} satisfies Examples;
