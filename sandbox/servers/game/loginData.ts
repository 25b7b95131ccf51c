import { gameServers } from "../world";
import { onlineToday } from "./onlineTime";
import type { Player } from "./Player";

/** Servers and players live in China's time; the protocol counts hours the other way round. */
const TIME_ZONE = -8;

/** Tells a client all about its player: three pushes, to which every feature adds its part. */
export function sendLoginData(player: Player) {
  const { server, record } = player;
  const now = player.now();
  player.push("Login_PlayerData", {
    baseData: gather(player, "Login_PlayerData"),
    serverMs: now,
    openDateMs: server.store.state.openedAt,
    timeZone: TIME_ZONE,
    serverName: gameServers.find(({ id }) => id === record.serverId)?.name ?? "",
    clientOpenCorssTime: 0,
    osTime: Math.floor(now / 1000),
    todayOnlineTime: Math.floor(onlineToday(record, now) / 1000),
  });
  player.push("Login_PlayerDataEx", { baseData: gather(player, "Login_PlayerDataEx") });
  player.push("Login_PlayerDataFinished", {});
  for (const rules of server.rules) rules.Login_PlayerDataFinished?.(player);
}

function gather(player: Player, push: "Login_PlayerData" | "Login_PlayerDataEx") {
  return Object.assign({}, ...player.server.rules.map((rules) => rules[push]?.(player)));
}
