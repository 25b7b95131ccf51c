/*
 * Prepares the birthday window's examples: each opens the event, jumps to stage 1, 3 or 5, and
 * waits a second before it is shown.
 */
import { ActivityType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const at = (stage: number) => ({
  player: "everything" as const,
  async before(client: ClientDriver) {
    await client.command("Activity", ActivityType.WiveTask, 2);
    await client.command("WiveStage", stage);
    await client.wait(1);
  },
});

export default {
  WiveActivityTaskView: at(1),
  "WiveActivityTaskView:guests": at(3),
  "WiveActivityTaskView:feast": at(5),
} satisfies Examples;
