/** The guilds of a realm, who belongs to them, and what their members are told. */
import {
  GuildPosition,
  type GuildPrivilegeType,
  keyedMemory,
  MINUTE_MS,
  memory,
  offlineSince,
  type Player,
  power,
  type Realm,
  realmMemory,
  refuse,
  SECOND_MS,
  shortProfileOf,
  startingChapter,
} from "#rules";
import { trialStateOf } from "./trialState";

interface Membership {
  position: GuildPosition;
  /** When they joined. */
  joined: number;
  active: number;
}

/** So many events of a guild are remembered. */
const LOGGED = 60;
/** So long a member's strength holds for the lists: reckoning it takes longer than all the rest. */
const STRENGTH_HOLDS = 5 * MINUTE_MS;

export const guilds = keyedMemory("Guild", () => ({
  name: "",
  icon: 1,
  level: 1,
  exp: 0,
  notice: "",
  joinInfo: { type: 0, lvId: 1 },
  leaderId: 0,
  members: {} as Record<number, Membership>,
  applicants: [] as number[],
  log: [] as Records["GuildLogEntry"][],
  /** Until when the fellows' deeds are in these numbers. */
  seenAt: 0,
}));
export type Guild = ReturnType<typeof guilds>;

/** In which guild a player is stands only here. */
const homes = realmMemory("Guild.homes", () => ({ of: {} as Record<number, number> }));
const strengths = realmMemory("Guild.strengths", () => ({
  of: {} as Record<number, { at: number; combat: string }>,
}));

/** What stays with a player who leaves. */
export const guildPlayerState = memory("Guild.own", () => ({
  /** Until then no other guild takes the player. */
  freeAt: 0,
  /** How many of the guilds that take people in were shown, and when. */
  seen: 0,
  seenAt: 0,
  donations: 0,
  /** Today's help: asked for and given, as the client has both, and how much of it was paid. */
  asked: {} as Record<number, Records["GuildHelpStatus"]>,
  given: {} as Record<number, Records["GuildHelp"]>,
  paid: 0,
}));

export const guildIdOf = ({ realm, id }: Player) => homes(realm).of[id] ?? 0;

/** Guilds of different servers may have the same number. */
export const areInSameGuild = (player: Player, other: Player) =>
  player.realm === other.realm && guildIdOf(player) !== 0 && guildIdOf(player) === guildIdOf(other);

/** The player's guild, if they have one. */
export function guildOf(player: Player): Guild | undefined {
  const id = guildIdOf(player);
  return id ? guilds(player.realm, id) : undefined;
}

/** Refuses who has none. */
export const requireGuild = (player: Player) => guildOf(player) ?? refuse("Guild_NotInGuild");

function mayDo(player: Player, right: GuildPrivilegeType) {
  const position = guildOf(player)?.members[player.id]?.position;
  return position !== undefined && player.row("t_FactionPosition", position).privilegeList.includes(right);
}

export function requirePermission(player: Player, right: GuildPrivilegeType) {
  if (!mayDo(player, right)) refuse("Guild_PrivilegeErr");
}

export function membersOf(realm: Realm, guildId: number) {
  const { of } = homes(realm);
  return realm.players.filter(({ id }) => of[id] === guildId);
}

export const maxMembers = (realm: Realm, { level }: Guild) => realm.row("t_Faction", level).number;
export const memberCount = ({ members }: Guild) => Object.keys(members).length;

// Coming and going

export function logGuildEvent(
  realm: Realm,
  guild: Guild,
  type: 1 | 2 | 3 | 4,
  name: string,
  nameEx?: string,
) {
  guild.log = [...guild.log, { sec: realm.nowInSeconds(), type, name, nameEx }].slice(-LOGGED);
}

export function joinGuild(player: Player, guildId: number, position = GuildPosition.Member) {
  const { realm, id } = player;
  const guild = guilds(realm, guildId);
  guild.members[id] = { position, joined: player.now(), active: 0 };
  if (position === GuildPosition.Leader) guild.leaderId = id;
  homes(realm).of[id] = guildId;
  withdraw(player);
}

/** Takes back what the player has asked of other guilds, whose officers need no longer answer. */
function withdraw({ realm, id }: Player) {
  for (const guildId of guilds.ids(realm).map(Number)) {
    const guild = guilds(realm, guildId);
    if (!guild.applicants.includes(id)) continue;
    guild.applicants = guild.applicants.filter((one) => one !== id);
    tellApplications(realm, guildId);
  }
}

/** A guild without members is no more. Ready-made players needn't wait for the next one. */
export function leaveGuild(player: Player, wait: number) {
  const { realm, id } = player;
  const guildId = guildIdOf(player);
  const guild = guilds(realm, guildId);
  delete guild.members[id];
  delete homes(realm).of[id];
  if (memberCount(guild) === 0) guilds.remove(realm, guildId);
  guildPlayerState(player).freeAt = startingChapter(player) ? 0 : player.now() + wait;
}

export function gainGuildExp(realm: Realm, guild: Guild, amount: number) {
  guild.exp += amount;
  for (;;) {
    const { exp } = realm.row("t_Faction", guild.level);
    if (exp === 0 || guild.exp < exp) return;
    guild.exp -= exp;
    guild.level++;
  }
}

// What is told

/** As the lists show it: some minutes old at most. */
export function combatOf(player: Player) {
  const { of } = strengths(player.realm);
  const known = of[player.id];
  if (known && known.at > player.now() - STRENGTH_HOLDS) return known.combat;
  const combat = `${power(player)}`;
  of[player.id] = { at: player.now(), combat };
  return combat;
}

function memberRecord(player: Player, { position, active, joined }: Membership): Records["GuildMember"] {
  const { playerId, name, head, useAppearance, serverId, career } = shortProfileOf(player);
  const away = offlineSince(player);
  // A fellow has been there to join.
  const left = player.isBot && away > 0 ? Math.max(away, joined) : away;
  return {
    playerId,
    name,
    head,
    position,
    active,
    combat: combatOf(player),
    ...(left > 0 && { sec: Math.floor(left / SECOND_MS) }),
    miniPlayer: { useAppearance, serverId, career },
  };
}

function memberMap(realm: Realm, guild: Guild) {
  const members = realm.players.filter(({ id }) => guild.members[id]);
  return Object.fromEntries(members.map((one) => [one.id, memberRecord(one, guild.members[one.id])]));
}

function applyInfo(realm: Realm, { applicants }: Guild) {
  const players = applicants.flatMap((id) => realm.players.find((one) => one.id === id) ?? []);
  return Object.fromEntries(
    players.map((one) => {
      const { playerId, name, head } = shortProfileOf(one);
      return [playerId, { playerId, name, head, combat: combatOf(one) }];
    }),
  );
}

export function briefOf(realm: Realm, id: number, withMembers = false): Records["GuildBrief"] {
  const guild = guilds(realm, id);
  const { name, icon, level, exp, joinInfo, notice } = guild;
  const more = withMembers && { notice, memberMap: memberMap(realm, guild) };
  return { id, name, icon, level, exp, joinInfo, memberNum: memberCount(guild), ...more };
}

export function guildRecord(realm: Realm, id: number): Records["GuildRecord"] {
  const guild = guilds(realm, id);
  const { name, icon, level, exp, joinInfo, notice, leaderId } = guild;
  return {
    id,
    name,
    icon,
    level,
    exp,
    joinInfo,
    notice,
    leaderId,
    memberNum: memberCount(guild),
    memberMap: memberMap(realm, guild),
    applyInfo: applyInfo(realm, guild),
  };
}

export function playerRecord(player: Player): Records["GuildPlayerData"] {
  const guild = guildOf(player);
  const { donations, asked, given, paid, freeAt } = guildPlayerState(player);
  return {
    guildId: guildIdOf(player),
    ...(guild && {
      name: guild.name,
      level: guild.level,
      joinGuildTime: guild.members[player.id].joined,
    }),
    todayDonateCount: donations,
    isSign: donations > 0,
    todaySeekHelpNew: asked,
    todayHelpList: given,
    todayHelpCount: paid,
    bossTimes: trialStateOf(player).tickets,
    ...(startingChapter(player) > 0 && { leavesFreely: true }),
    ...(freeAt > player.now() && { freeSec: Math.ceil(freeAt / SECOND_MS) }),
  };
}

/** Who has knocked, for all members. */
export function tellApplications(realm: Realm, id: number, listeners = membersOf(realm, id)) {
  const info = applyInfo(realm, guilds(realm, id));
  for (const member of listeners) member.push("Guild_SyncGuildApplyInfo", { applyInfo: info });
}

/** A player's own part has changed. Never in answer to a question: the client asks again after each push. */
export const tellPlayer = (player: Player) =>
  player.push("Guild_SyncPlayerGuildInfo", { guild: playerRecord(player) });

/** The guild has changed: all members hear it who are there. */
export function tellGuild(realm: Realm, guildId: number) {
  const listeners = membersOf(realm, guildId).filter(({ hasSession }) => hasSession);
  if (listeners.length === 0) return;
  const guild = guildRecord(realm, guildId);
  for (const member of listeners) member.push("Guild_SyncGuildInfo", { guild });
}
