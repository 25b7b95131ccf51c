/*
 * Builds the calendar's entry for the fight from the same periods that the rules use, so its texts
 * and times follow any change there.
 */
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import type { Schedule } from "../../Guild/tables/t_Schedule";
import { FIGHT_SECONDS, PERIODS } from "../dreamlandBossBalance";

/**
 * Cuts "12:27:00" to "12:27" for the texts; this needs hours with two digits.
 */
const [first, second] = PERIODS.map(({ doors, start }) => ({
  doors: doors.slice(0, "12:27".length),
  start: start.slice(0, "12:30".length),
}));

/** The calendar leads players to the sign-up from this many seconds before the entrance opens. */
const EARLIER = 2 * 3600;

/**
 * Date.UTC carries over negative or excess seconds: "12:27:00" shifted by -7200 gives "10:27:00".
 * Passing midnight wraps, because only the time of day is kept.
 */
function shiftTime(time: string, seconds: number) {
  // Without a seconds part the date would be invalid, and toISOString would throw.
  const [hour, minute, second] = time.split(":").map(Number);
  return new Date(Date.UTC(1970, 0, 1, hour, minute, second + seconds)).toISOString().slice(11, 19);
}

export default [
  {
    activityId: 3,
    activityType: 1,
    activityTag: "每日",
    activityName: "幻境",
    desc: `${first.start} 和 ${second.start}`,
    funcIcon: "guildDream",
    funcId: ModuleId.DreamlandBoss.id,
    jump: ModuleId.DreamlandBoss.id,
    previewTime: PERIODS.map(({ doors }) => doors),
    startTime: PERIODS.map(({ doors }) => shiftTime(doors, -EARLIER)),
    endTime: PERIODS.map(({ start }) => shiftTime(start, FIGHT_SECONDS)),
    ruleNote: `先报名，再与同门一起闯入幻境，讨伐搅梦蝎。\n${first.doors}和${second.doors}开门，${first.start}和${second.start}开战，每次十分钟，伤害越高，奖励越多。`,
  },
] satisfies Schedule[];
