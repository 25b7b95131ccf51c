/*
 * Contributes the core's own alarms, measures and login step, which schedules the next job for the
 * player and their realms and resends what the client hasn't received.
 */
import { power } from "./attributes";
import { serverDay } from "./dayChange";
import { rules } from "./hooks";
import { jobAlarms, scheduleNextJob } from "./jobsWhileOnline";
import { levelOf } from "./level";
import { resendUnreceived } from "./pushUntilReceived";

export const coreRules = rules({
  ...jobAlarms,

  Login_PlayerDataFinished(player) {
    scheduleNextJob(player);
    for (const realm of player.world.realmsOf(player)) scheduleNextJob(realm);
    resendUnreceived(player);
  },

  measures: {
    RoleLevel: levelOf,
    PlayerLevel: levelOf,
    OneRoleLevel: levelOf,
    // `measure` adds plain numbers, and adding a bigint to one would throw.
    PlayerCombat: (player) => Number(power(player)),
    ServerOpenDays: serverDay,
  },
});
