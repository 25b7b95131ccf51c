/*
 * Describes states of the club window by a player, steps before it and a tap after it.
 */
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

/** Has joined the club and liked a post. */
const active = async (client: ClientDriver) => {
  // Tasks 1 and 2 both get the value 1, in a record keyed by task id.
  const reports = Object.fromEntries([1, 2].map((taskId) => [taskId, { taskId, value: 1 }]));
  await client.request("Activity_GameCommunity_ReportValue", { activityType: 51, reports });
  await client.comeBack(1);
};

const touch = (path: string) => (client: ClientDriver) => client.tap("GameClubView", path);

/**
 * The last number in a path is a position among the listed tabs, not a value of Tab: 2 is Tasks, 1
 * Activities.
 */
export default {
  GameClubView: { player: "oneHour", before: active },
  "GameClubView:new": { player: "oneHour" },
  "GameClubView:tasks": { player: "oneHour", before: active, after: touch("win.gameClubPanel.list_tab1.2") },
  "GameClubView:posts": { player: "oneHour", after: touch("win.gameClubPanel.list_tab1.3") },
  "GameClubView:activities": { player: "oneHour", after: touch("win.gameClubPanel.list_tab1.1") },
  "GameClubView:official": { player: "oneHour", after: touch("win.list_tab.0") },
} satisfies Examples;
