/** The computer's guilds, and what its fellows do in any guild. */
import {
  chapterOf,
  dayOf,
  fellowPlace,
  GuildPosition,
  HOUR,
  newId,
  type Player,
  playingAt,
  type Realm,
  shared,
  tasteOf,
} from "#rules";
import { upTo } from "../../balance";
import { enter, type Guild, gainGuildExp, guilds, homeOf, roomOf, sizeOf, write } from "./guilds";

/** A fellow belongs to a guild once past this chapter. */
export const GROWN_UP = 20;

const OWN_GUILDS = [
  { name: "听松堂", icon: 3, level: 3, joinInfo: { type: 0, lvId: 1 }, notice: "松下有茶，来了就坐。" },
  { name: "三更灯", icon: 2, level: 2, joinInfo: { type: 0, lvId: 1 }, notice: "灯亮着，门就开着。" },
  { name: "晚钟院", icon: 4, level: 1, joinInfo: { type: 1, lvId: 1 }, notice: "早晚各一声钟，其余随意。" },
];

/** `ids` of the computer's guilds, and who has been in one: they don't come back after they have left. */
const world = shared("Guild.fellows", () => ({ ids: [] as number[], seated: [] as number[], lookedAt: 0 }));

/** Every fourth stays free. */
const guildFor = (fellow: Player) => fellowPlace(fellow) % (OWN_GUILDS.length + 1) || undefined;

/** Founds the computer's guilds when somebody first looks, and seats those who have grown up since. */
export function meetFellows(realm: Realm) {
  const state = world(realm);
  if (state.lookedAt > realm.now() - HOUR) return;
  state.lookedAt = realm.now();
  const grown = realm.players.filter(
    (one) => one.isFellow && !state.seated.includes(one.id) && chapterOf(one) > GROWN_UP,
  );
  for (const [i, design] of OWN_GUILDS.entries()) {
    const newcomers = grown.filter((fellow) => guildFor(fellow) === i + 1 && homeOf(fellow) === 0);
    if (!state.ids[i]) {
      const leader = newcomers.at(-1);
      if (!leader) continue;
      state.ids[i] = newId(realm);
      Object.assign(guilds(realm, state.ids[i]), design, { seenAt: realm.now() });
      write(realm, guilds(realm, state.ids[i]), 1, design.name, leader.name);
      enter(leader, state.ids[i], GuildPosition.Leader);
    }
    if (!guilds.has(realm, state.ids[i])) continue;
    const guild = guilds(realm, state.ids[i]);
    for (const fellow of newcomers) {
      if (homeOf(fellow) !== 0 || sizeOf(guild) >= roomOf(realm, guild) - ROOM_LEFT) continue;
      enter(fellow, state.ids[i], hasManager(guild) ? GuildPosition.Member : GuildPosition.Manager);
      write(realm, guild, 2, fellow.name);
    }
  }
  state.seated.push(...grown.filter((fellow) => homeOf(fellow) !== 0).map(({ id }) => id));
}

/** Fellows leave so many places to real players. */
const ROOM_LEFT = 4;

const hasManager = ({ members }: Guild) =>
  Object.values(members).some(({ position }) => position === GuildPosition.Manager);

/** Three donations a day, while the fellow plays. */
export const DONATIONS = 3;
export const DONATION_EXP = 10;

/** How often a fellow has donated in a stretch of time. */
export function donationsOf(fellow: Player, from: number, to: number) {
  const until = (time: number) => {
    const luck = tasteOf(fellow, `Guild.donations ${dayOf(time)}`);
    const given = upTo(DONATIONS).filter(() => playingAt(fellow, time, luck.next()) <= time);
    return DONATIONS * dayOf(time) + given.length;
  };
  return until(to) - until(from);
}

/** Adds what the fellows of a guild have done since somebody last looked. */
export function tend(realm: Realm, guild: Guild) {
  const from = guild.seenAt || realm.now();
  guild.seenAt = realm.now();
  for (const fellow of realm.players) {
    const seat = guild.members[fellow.id];
    if (!seat || !fellow.isFellow) continue;
    const done = DONATION_EXP * donationsOf(fellow, Math.max(from, seat.joined), realm.now());
    seat.active += done;
    gainGuildExp(realm, guild, done);
  }
}
