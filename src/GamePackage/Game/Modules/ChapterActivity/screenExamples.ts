/*
 * Sets up the same window for a chosen chapter, so that its states differ in progress and in what
 * happens after opening.
 */
import { ActivityType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const at = (chapter: number) => ({
  player: "oneHour" as const,
  async before(client: ClientDriver) {
    await client.command("Chapters", chapter);
    ModelManager.ChapterModel.updateChapterData();
    await client.command("Activity", ActivityType.ChapterTask, 2);
    await client.wait(1);
  },
});

export default {
  /** Half of the milestones are reached. */
  ChapterActivityView: at(110),
  "ChapterActivityView:packs": {
    ...at(110),
    after: (client) => client.tap("ChapterActivityView", "tabBar.1"),
  },
  "ChapterActivityView:done": {
    ...at(125),
    // Claims the reward with a direct request, so this state doesn't depend on the position of a
    // row's button.
    async after(client) {
      await client.request("Activity_ChapterTask_GetTaskReward", { taskId: 0 });
      await client.takeReward();
    },
  },
} satisfies Examples;
