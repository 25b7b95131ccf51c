import { onlineToday } from "../game/onlineTime";
import { gameServers } from "../serverList";
import { pushAttributes } from "./attributes";
import { sendBags } from "./bags";
import { countDailyLogin } from "./days";
import { changedRecords } from "./goals";
import { firstRole } from "./level";
import { mergeHooks } from "./mergeHooks";
import { allMoneys } from "./moneys";
import type { Player } from "./Player";
import { SECOND_MS, UTC_OFFSET_HOURS } from "./time";

/** Tells a client all about its player, in the order that it relies on. A feature that fails at it keeps nobody out. */
export function sendLoginData(player: Player) {
  const { world, record } = player;
  const now = player.now();
  world.tryOrLog(player, "counting the visit", () => countDailyLogin(player));
  player.push("Login_PlayerData", {
    baseData: mergeHooks(player, "Login_PlayerData", { d_money: allMoneys(player), role: firstRole(player) }),
    serverMs: now,
    openDateMs: world.openedAt,
    // The protocol counts hours the other way round.
    timeZone: -UTC_OFFSET_HOURS,
    serverName: gameServers.find(({ id }) => id === record.serverId)?.name ?? "",
    clientOpenCorssTime: 0,
    osTime: Math.floor(now / SECOND_MS),
    todayOnlineTime: Math.floor(onlineToday(record, now) / SECOND_MS),
  });
  pushAttributes(player);
  sendBags(player);
  player.push("Login_PlayerDataEx", { baseData: mergeHooks(player, "Login_PlayerDataEx", {}) });
  // The features have sent these with their own data.
  changedRecords(player);
  player.push("Login_PlayerDataFinished", {});
  for (const hook of world.rules.hooks("Login_PlayerDataFinished"))
    world.tryOrLog(player, "a feature's welcome", () => hook(player));
}
