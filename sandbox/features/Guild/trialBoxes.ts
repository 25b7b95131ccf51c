/** Members, including bots, win boxes for the guild. */
import {
  chapterOfBotAt,
  DAY_MS,
  type Dice,
  dayNumber,
  dice,
  type Player,
  type Realm,
  repeatableDice,
  SECOND_MS,
  shortProfileOf,
  startOfDay,
  stateById,
  timeWhenBotIsOnline,
} from "#rules";
import { BOX_LEVELS } from "../../../src/GamePackage/Game/Modules/Guild/sharedWithServer";
import { oneTo } from "../../balance";
import { guildIdOf, membersOf } from "./guilds";
import { trialStateOf } from "./memberTrialState";
import { damageForLevel, damagePerFight, HIGH_BOX_CHANCE, TrialBox } from "./trialBalance";

/**
 * One normal box for each entry of `BOX_LEVELS` whose total damage the score reaches, and for each
 * of these one roll at 15% for a high box. With four levels beaten and one lucky roll this gives 4
 * normal and 1 high. Kinds without a box are left out, so a weak fight gives an empty list, which
 * callers test for.
 */
function boxesFor(score: number, random: Dice): Records["TrialBoxGain"][] {
  const beaten = BOX_LEVELS.filter((level) => score >= damageForLevel(level)).length;
  const high = oneTo(beaten).filter(() => random.happens(HIGH_BOX_CHANCE)).length;
  return [
    { boxId: TrialBox.Normal, boxCount: beaten },
    { boxId: TrialBox.High, boxCount: high },
  ].filter(({ boxCount }) => boxCount > 0);
}

export const boxState = stateById("GuildBoss.boxes", () => ({
  day: 0,
  /** Time up to which `records` includes the boxes from bots' fights. */
  seenAt: 0,
  records: [] as Records["TrialBoxRecord"][],
}));

/**
 * As many as the tickets that come back in a day at one per eight hours.
 */
const FIGHTS = 3;
const DAMAGE_PERCENT = [75, 95] as const;

/** On the day of the given time. */
export function botTrialFights(bot: Player, time: number) {
  // Nothing about these fights is stored. The dice depend on the bot, the day and the fight's
  // number, so each call must arrive at the same fights again. The draws are taken in a fixed
  // order: time, damage, boxes. Fights later in the day are included too, so callers have to
  // compare `at` with the current time.
  return oneTo(FIGHTS).map((fight) => {
    const random = repeatableDice(bot, `GuildBoss ${dayNumber(time)} ${fight}`);
    const at = timeWhenBotIsOnline(bot, time, random.next());
    const score = Math.floor((damagePerFight(chapterOfBotAt(bot, at)) * random.int(...DAMAGE_PERCENT)) / 100);
    return { at, score, box: boxesFor(score, random) };
  });
}

/** Won today, including those that bots have won by now. */
export function boxesOf(realm: Realm, guildId: number) {
  const state = boxState(realm, guildId);
  const now = realm.now();
  // Starting at midnight lets the first call of a day catch up on the bots' fights since then.
  if (state.day !== dayNumber(now))
    Object.assign(state, { day: dayNumber(now), seenAt: startOfDay(now), records: [] });
  // Kept before `seenAt` moves on, so that each fight is added once. If the last call was at 10:00
  // and this one is at 12:00, a fight at 11:00 is added now and skipped by the next call.
  const since = state.seenAt;
  const bots = since < now ? membersOf(realm, guildId).filter(({ isBot }) => isBot) : [];
  state.seenAt = now;
  for (const bot of bots)
    for (const { at, score, box } of botTrialFights(bot, now))
      if (at > since && at <= now && box.length > 0) state.records.push(recordOf(bot, score, box, at));
  // The stored list itself, to which callers add records.
  return state.records;
}

/**
 * BigInt throws on fractions, so the score must be whole: bots' scores are rounded down and
 * players' scores are checked before they get here.
 */
const recordOf = (
  player: Player,
  score: number,
  box: Records["TrialBoxGain"][],
  at: number,
): Records["TrialBoxRecord"] => ({
  name: shortProfileOf(player).name,
  score: `${BigInt(score)}`,
  box,
  sec: Math.floor(at / SECOND_MS),
});

export function earnBoxes(player: Player, score: number) {
  const box = boxesFor(score, dice(player, "GuildBoss"));
  if (box.length > 0)
    boxesOf(player.realm, guildIdOf(player)).push(recordOf(player, score, box, player.now()));
  return box.length > 0;
}

export const countBoxes = (records: readonly Records["TrialBoxRecord"][], kind: TrialBox) =>
  records
    .flatMap(({ box = [] }) => box)
    .reduce((sum, { boxId, boxCount }) => sum + (boxId === kind ? boxCount : 0), 0);

/** In the client's format. */
export function boxInfo(realm: Realm, guildId: number) {
  const records = boxesOf(realm, guildId);
  const counts = [TrialBox.Normal, TrialBox.High].map((key) => ({ key, value: countBoxes(records, key) }));
  return { boxInfo: counts, boxRecordInfo: records };
}

/** The highest damage ever. For bots, only today and yesterday count. */
export function bestOf(player: Player) {
  if (!player.isBot) return trialStateOf(player).best;
  // Fights still to come count as 0, so the maximum is 0 for a bot that hasn't fought yet.
  const days = [player.now(), player.now() - DAY_MS];
  return Math.max(
    ...days
      .flatMap((day) => botTrialFights(player, day))
      .flatMap(({ at, score }) => (at <= player.now() ? score : 0)),
  );
}
