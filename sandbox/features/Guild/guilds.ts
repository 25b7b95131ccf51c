import {
  GuildPosition,
  type GuildPrivilegeType,
  lastPower,
  MINUTE_MS,
  offlineSince,
  type Player,
  type Realm,
  realmState,
  refuse,
  SECOND_MS,
  shortProfileOf,
  startingChapter,
  stateById,
  storedState,
} from "#rules";
import { trialStateOf } from "./memberTrialState";

interface Membership {
  position: GuildPosition;
  joined: number;
  active: number;
}

const MAX_LOG_ENTRIES = 60;
/** Calculating combat power is slow. */
const POWER_CACHE_MS = 5 * MINUTE_MS;

export const guilds = stateById("Guild", () => ({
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
  /** Time up to which the bots' contributions are included in `exp`. */
  seenAt: 0,
}));
export type Guild = ReturnType<typeof guilds>;

/** By player id. It must agree with the `members` of the guilds. */
const guildIds = realmState("Guild.homes", () => ({ of: {} as Record<number, number> }));
const cachedPowers = realmState("Guild.strengths", () => ({
  of: {} as Record<number, { at: number; combat: string }>,
}));

/** Kept when the player leaves a guild. */
export const guildPlayerState = storedState("Guild.own", () => ({
  /** Until then the player can't join another guild. */
  freeAt: 0,
  /** How many of the recommended guilds the player has been shown, and when. */
  seen: 0,
  seenAt: 0,
  donations: 0,
  /**
   * Today's mutual help, in the client's format: own requests (`asked`), requests of others that the player has helped
   * with (`given`), and how many of these were paid (`paid`).
   */
  asked: {} as Record<number, Records["GuildHelpStatus"]>,
  given: {} as Record<number, Records["GuildHelp"]>,
  paid: 0,
}));

export const guildIdOf = ({ realm, id }: Player) => guildIds(realm).of[id] ?? 0;

/** Guilds of different servers may have the same id. */
export const areInSameGuild = (player: Player, other: Player) =>
  player.realm === other.realm && guildIdOf(player) !== 0 && guildIdOf(player) === guildIdOf(other);

export function guildOf(player: Player): Guild | undefined {
  const id = guildIdOf(player);
  return id ? guilds(player.realm, id) : undefined;
}

export const requireGuild = (player: Player) => guildOf(player) ?? refuse("Guild_NotInGuild");

function mayDo(player: Player, right: GuildPrivilegeType) {
  const position = guildOf(player)?.members[player.id]?.position;
  return position !== undefined && player.row("t_FactionPosition", position).privilegeList.includes(right);
}

export function requirePermission(player: Player, right: GuildPrivilegeType) {
  if (!mayDo(player, right)) refuse("Guild_PrivilegeErr");
}

export function membersOf(realm: Realm, guildId: number) {
  const { of } = guildIds(realm);
  return realm.players.filter(({ id }) => of[id] === guildId);
}

export const maxMembers = (realm: Realm, { level }: Guild) => realm.row("t_Faction", level).number;
export const memberCount = ({ members }: Guild) => Object.keys(members).length;

// Members and experience

export enum GuildLogType {
  Founded = 1,
  Joined = 2,
  Left = 3,
  NewLeader = 4,
}

export function logGuildEvent(realm: Realm, guild: Guild, type: GuildLogType, name: string, nameEx?: string) {
  guild.log = [...guild.log, { sec: realm.nowInSeconds(), type, name, nameEx }].slice(-MAX_LOG_ENTRIES);
}

export function joinGuild(player: Player, guildId: number, position = GuildPosition.Member) {
  const { realm, id } = player;
  const guild = guilds(realm, guildId);
  guild.members[id] = { position, joined: player.now(), active: 0 };
  if (position === GuildPosition.Leader) guild.leaderId = id;
  guildIds(realm).of[id] = guildId;
  cancelApplications(player);
}

/** From all guilds, so that officers needn't answer them any more. */
function cancelApplications({ realm, id }: Player) {
  for (const guildId of guilds.ids(realm)) {
    const guild = guilds(realm, guildId);
    if (!guild.applicants.includes(id)) continue;
    guild.applicants = guild.applicants.filter((one) => one !== id);
    sendApplications(realm, guildId);
  }
}

/** Test players who start with progress needn't wait before they join another guild. */
export function leaveGuild(player: Player, wait: number) {
  const { realm, id } = player;
  delete guilds(realm, guildIdOf(player)).members[id];
  delete guildIds(realm).of[id];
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

// Data for clients

/** For lists. It may be some minutes old. */
export function combatOf(player: Player) {
  const { of } = cachedPowers(player.realm);
  const known = of[player.id];
  if (known && known.at > player.now() - POWER_CACHE_MS) return known.combat;
  const combat = lastPower(player);
  of[player.id] = { at: player.now(), combat };
  return combat;
}

function memberRecord(player: Player, { position, active, joined }: Membership): Records["GuildMember"] {
  const { playerId, name, head, useAppearance, serverId, career } = shortProfileOf(player);
  const away = offlineSince(player);
  // A bot counts as having been online when it joined, even if its schedule says otherwise.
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
      const { playerId, name, head, useAppearance, serverId } = shortProfileOf(one);
      const miniPlayer = { useAppearance, serverId };
      return [playerId, { playerId, name, head, combat: combatOf(one), miniPlayer }];
    }),
  );
}

export function briefOf(realm: Realm, id: number, withMembers = false): Records["GuildBrief"] {
  const guild = guilds(realm, id);
  const { name, icon, level, exp, joinInfo, notice } = guild;
  const more = withMembers && { notice, memberMap: memberMap(realm, guild) };
  return { id, name, icon, level, exp, joinInfo, memberNum: memberCount(guild), ...more };
}

/** Of the members, the list only shows the leader. */
export function listEntryOf(realm: Realm, id: number): Records["GuildBrief"] {
  const { leaderId, members } = guilds(realm, id);
  const leader = realm.players.find((player) => player.id === leaderId);
  const brief = briefOf(realm, id);
  return leader ? { ...brief, memberMap: { [leaderId]: memberRecord(leader, members[leaderId]) } } : brief;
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

export function sendApplications(realm: Realm, id: number, listeners = membersOf(realm, id)) {
  const info = applyInfo(realm, guilds(realm, id));
  for (const member of listeners) member.push("Guild_SyncGuildApplyInfo", { applyInfo: info });
}

/**
 * After a change. Never call this while answering `Guild_QueryGuildInfo`: the client sends that after each push, so this
 * would never end.
 */
export const sendPlayerGuildData = (player: Player) =>
  player.push("Guild_SyncPlayerGuildInfo", { guild: playerRecord(player) });

export function sendGuildData(realm: Realm, guildId: number) {
  const listeners = membersOf(realm, guildId).filter(({ hasSession }) => hasSession);
  if (listeners.length === 0) return;
  const guild = guildRecord(realm, guildId);
  for (const member of listeners) member.push("Guild_SyncGuildInfo", { guild });
}
