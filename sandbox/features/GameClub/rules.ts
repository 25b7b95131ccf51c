/*
 * Keeps each player's progress on the game club's tasks and pays each task's reward once. The
 * client first reports how often tasks were done, which creates the records; a reward can only be
 * claimed from such a record. Both requests and the event data read the same stored records.
 */
import { grant, refuse, requireOpen, rules, showReward, storedState } from "#rules";
import type { WebAction } from "../../servers/backend/webAction";
import { clubContent } from "./clubContent";

const clubState = storedState("GameClub", () => ({
  records: {} as Record<number, { recordId: number; value: number; isGet: boolean }>,
}));

export const web: Record<string, WebAction> = {
  getClientPublicSetting: () => ({ data: clubContent }),
};

export default rules({
  /** Only the platform's app knows how often the player has done a task, so the server has to trust the client. */
  Activity_GameCommunity_ReportValue(player, { reports = {} }) {
    requireOpen(player, "GameClub");
    const { records } = clubState(player);
    for (const { recordId } of player.rows("t_GameCommunityTask")) {
      const value = Math.trunc(reports[recordId]?.value ?? 0);
      // A task without a report still gets a record with value 0, and the maximum below keeps a
      // lower later report from undoing progress.
      const record = (records[recordId] ??= { recordId, value: 0, isGet: false });
      record.value = Math.max(record.value, value);
    }
    return { records };
  },

  Activity_GameCommunity_GetReward(player, { taskId }) {
    requireOpen(player, "GameClub");
    const task = player.row("t_GameCommunityTask", taskId);
    const record = clubState(player).records[taskId];
    if (!task || !record) return refuse("GameCommunity_NotRecord");
    // Relies on `refuse` not returning, or the reward would be granted twice.
    if (record.isGet) refuse("GameCommunity_RewardIsGet");
    if (record.value < task.count) refuse("GameCommunity_CountNotEnough");
    record.isGet = true;
    showReward(player, grant(player, task.reward, "Activity_GameCommunityReward"));
    return {};
  },

  events: {
    GameCommunity: { data: (player) => ({ gameCommunity: { records: clubState(player).records } }) },
  },
});
