/*
 * Answers `Login_PlayerData` from the stored record; a missing online total counts as 0.
 */
import { rules } from "#rules";

export default rules({
  Login_PlayerData: ({ record }) => ({
    playerId: record.id,
    name: record.name,
    serverId: record.serverId,
    createMS: record.createdAt,
    totalOnlineTime: Math.floor((record.online?.total ?? 0) / 1000),
  }),
});
