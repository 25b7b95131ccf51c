import { onlineToday } from "../game/onlineTime";
import { gameServers } from "../serverList";
import { sendAttributes } from "./attributes";
import { sendBags } from "./bags";
import { countDailyLogin } from "./dayChange";
import { changedRecords } from "./goals";
import { firstRole } from "./level";
import { mergeHooks } from "./mergeHookResults";
import { allMoneys } from "./moneys";
import type { Player } from "./Player";
import { rulesOf } from "./RuleRegistry";
import { SECOND_MS, UTC_OFFSET_HOURS } from "./time";

/** In the order in which the client expects it. */
export function sendLoginData(player: Player) {
  const { world, record } = player;
  const now = player.now();
  world.tryOrLog(player, "counting the daily login", () => countDailyLogin(player));
  player.push("Login_PlayerData", {
    baseData: mergeHooks(player, "Login_PlayerData", { d_money: allMoneys(player), role: firstRole(player) }),
    serverMs: now,
    openDateMs: world.openedAt,
    // The protocol counts time zones with the opposite sign: hours from local time to UTC.
    timeZone: -UTC_OFFSET_HOURS,
    serverName: gameServers.find(({ id }) => id === record.serverId)?.name ?? "",
    clientOpenCorssTime: 0,
    osTime: Math.floor(now / SECOND_MS),
    todayOnlineTime: Math.floor(onlineToday(record, now) / SECOND_MS),
  });
  sendAttributes(player);
  sendBags(player);
  player.push("Login_PlayerDataEx", { baseData: mergeHooks(player, "Login_PlayerDataEx", {}) });
  // Marks the progress of all goals as sent to the client: the features have included it in their own data.
  changedRecords(player);
  player.push("Login_PlayerDataFinished", {});
  for (const hook of rulesOf(player).hooks("Login_PlayerDataFinished"))
    world.tryOrLog(player, "Login_PlayerDataFinished", () => hook(player));
}
