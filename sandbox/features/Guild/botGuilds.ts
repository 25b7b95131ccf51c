/** Guilds founded by bots, and what bots donate in any guild. */
import {
  botPlace,
  chapterOfBot,
  dayNumber,
  GuildPosition,
  HOUR_MS,
  newId,
  offlineSince,
  type Player,
  type Realm,
  realmState,
  repeatableDice,
  timeWhenBotIsOnline,
} from "#rules";
import { oneTo } from "../../balance";
import {
  type Guild,
  GuildLogType,
  gainGuildExp,
  guildIdOf,
  guilds,
  joinGuild,
  logGuildEvent,
  maxMembers,
  memberCount,
} from "./guilds";

export const BOTS_JOIN_AFTER_CHAPTER = 20;

const OWN_GUILDS = [
  { name: "听松堂", icon: 3, level: 3, joinInfo: { type: 0, lvId: 1 }, notice: "松下有茶，来了就坐。" },
  { name: "三更灯", icon: 2, level: 2, joinInfo: { type: 0, lvId: 1 }, notice: "灯亮着，门就开着。" },
  { name: "晚钟院", icon: 4, level: 1, joinInfo: { type: 1, lvId: 1 }, notice: "早晚各一声钟，其余随意。" },
];

/**
 * `ids`: of the bots' guilds. `seated`: ids of bots that `updateBotGuilds` has found in a guild. They don't join a
 * bots' guild again, only one that a real player leads.
 */
const botGuildState = realmState("Guild.fellows", () => ({
  ids: [] as number[],
  seated: [] as number[],
  lookedAt: 0,
}));

/** Position in `OWN_GUILDS`, from 1. Every fourth bot joins none of them. */
const guildFor = (bot: Player) => botPlace(bot) % (OWN_GUILDS.length + 1) || undefined;

/** Founds missing guilds and adds bots. */
export function updateBotGuilds(realm: Realm) {
  const state = botGuildState(realm);
  if (state.lookedAt > realm.now() - HOUR_MS) return;
  state.lookedAt = realm.now();
  const eligible = realm.players.filter(
    (one) => one.isBot && !state.seated.includes(one.id) && chapterOfBot(one) > BOTS_JOIN_AFTER_CHAPTER,
  );
  for (const [i, design] of OWN_GUILDS.entries()) {
    const newcomers = eligible.filter((bot) => guildFor(bot) === i + 1 && guildIdOf(bot) === 0);
    const isNew = !state.ids[i];
    if (isNew) {
      const leader = newcomers.at(-1);
      if (!leader) continue;
      state.ids[i] = newId(realm);
      Object.assign(guilds(realm, state.ids[i]), structuredClone(design), { seenAt: realm.now() });
      logGuildEvent(realm, guilds(realm, state.ids[i]), GuildLogType.Founded, design.name, leader.name);
      joinGuild(leader, state.ids[i], GuildPosition.Leader);
    }
    if (!guilds.has(realm, state.ids[i])) continue;
    const guild = guilds(realm, state.ids[i]);
    for (const bot of newcomers) {
      if (guildIdOf(bot) !== 0 || memberCount(guild) >= maxMembers(realm, guild) - ROOM_LEFT) continue;
      joinGuild(bot, state.ids[i], hasManager(guild) ? GuildPosition.Member : GuildPosition.Manager);
      logGuildEvent(realm, guild, GuildLogType.Joined, bot.name);
    }
    // In a new guild, the members count as having joined when they were last online. Otherwise all would have joined
    // just now, because this code only runs when a player needs the guilds.
    if (isNew)
      for (const bot of newcomers) {
        const membership = guild.members[bot.id];
        if (membership) membership.joined = offlineSince(bot) || realm.now();
      }
  }
  state.seated.push(...eligible.filter((bot) => guildIdOf(bot) !== 0).map(({ id }) => id));
}

/** Places for real players in each of the bots' own guilds. */
const ROOM_LEFT = 4;

const hasManager = ({ members }: Guild) =>
  Object.values(members).some(({ position }) => position === GuildPosition.Manager);

/** Per bot and day. */
export const DONATIONS = 3;
export const DONATION_EXP = 10;

export function botDonations(bot: Player, from: number, to: number) {
  const until = (time: number) => {
    const random = repeatableDice(bot, `Guild.donations ${dayNumber(time)}`);
    const given = oneTo(DONATIONS).filter(() => timeWhenBotIsOnline(bot, time, random.next()) <= time);
    return DONATIONS * dayNumber(time) + given.length;
  };
  return until(to) - until(from);
}

/** What the bots have contributed since the last call. */
export function addBotContributions(realm: Realm, guild: Guild) {
  const from = guild.seenAt || realm.now();
  guild.seenAt = realm.now();
  for (const bot of realm.players) {
    const membership = guild.members[bot.id];
    if (!membership || !bot.isBot) continue;
    const done = DONATION_EXP * botDonations(bot, Math.max(from, membership.joined), realm.now());
    membership.active += done;
    gainGuildExp(realm, guild, done);
  }
}
