import { onlineToday } from "../game/onlineTime";
import { gameServers } from "../world";
import { tellAttributes } from "./attributes";
import { sendBags } from "./bags";
import { HOURS_AHEAD, SECOND } from "./calendar";
import { countVisit } from "./days";
import { changedRecords } from "./goals";
import { firstRole } from "./level";
import { gather } from "./merge";
import { allMoneys } from "./moneys";
import type { Player } from "./Player";

/** Tells a client all about its player, in the order that it relies on. A feature that fails at it keeps nobody out. */
export function sendLoginData(player: Player) {
  const { world, record } = player;
  const now = player.now();
  world.attempt(player, "counting the visit", () => countVisit(player));
  player.push("Login_PlayerData", {
    baseData: gather(player, "Login_PlayerData", { d_money: allMoneys(player), role: firstRole(player) }),
    serverMs: now,
    openDateMs: world.openedAt,
    // The protocol counts hours the other way round.
    timeZone: -HOURS_AHEAD,
    serverName: gameServers.find(({ id }) => id === record.serverId)?.name ?? "",
    clientOpenCorssTime: 0,
    osTime: Math.floor(now / SECOND),
    todayOnlineTime: Math.floor(onlineToday(record, now) / SECOND),
  });
  tellAttributes(player);
  sendBags(player);
  player.push("Login_PlayerDataEx", { baseData: gather(player, "Login_PlayerDataEx", {}) });
  // The features have sent these with their own data.
  changedRecords(player);
  player.push("Login_PlayerDataFinished", {});
  for (const hook of world.book.all("Login_PlayerDataFinished"))
    world.attempt(player, "a feature's welcome", () => hook(player));
}
