/*
 * Brings players and bots into guilds. An application to a guild led by a bot is answered by a
 * delayed job, which checks everything again and then takes the same path as any accepted
 * applicant: join, log, send the new data, greet, notify. A guild led by a real player draws bots
 * through a job that plans its own next run, so the chain lasts as long as that player leads the
 * guild.
 */
import {
  chapterOfBot,
  DAY_MS,
  dice,
  isOnline,
  levelOf,
  MINUTE_MS,
  onlineJob,
  type Player,
  SECOND_MS,
} from "#rules";
import { greetNewMember } from "./botGuildChat";
import { BOTS_JOIN_AFTER_CHAPTER } from "./botGuilds";
import {
  GuildLogType,
  guildIdOf,
  guilds,
  joinGuild,
  logGuildEvent,
  maxMembers,
  memberCount,
  sendApplications,
  sendGuildData,
  sendPlayerGuildData,
} from "./guilds";

/** Rows of t_TipsContent. */
export const MEMBERSHIP_NOTICES = { accepted: 6, sentAway: 7, leads: 8 };

/**
 * Goes back through sendMembershipNotice, so the connection is checked again when the job runs,
 * and the notice is planned anew if the player is still away.
 */
const sendNoticeLater = onlineJob("Guild.verdict", (player, notice: keyof typeof MEMBERSHIP_NOTICES) =>
  sendMembershipNotice(player, notice),
);

/** At the next login if the player is offline. */
export function sendMembershipNotice(player: Player, notice: keyof typeof MEMBERSHIP_NOTICES) {
  if (player.isConnected) player.push("Player_TipsNotify", { code: MEMBERSHIP_NOTICES[notice] });
  else if (!player.isBot) sendNoticeLater.plan(player, player.now() + MINUTE_MS, notice);
}

/**
 * Up to 45 seconds pass between the application and this answer. Meanwhile the guild may be gone
 * or full, or the player may have joined another, so each condition is tested now, and the job
 * ends silently if one fails.
 */
const acceptAsBot = onlineJob("Guild.answer", (player, guildId: number) => {
  const { realm } = player;
  if (!guilds.has(realm, guildId)) return;
  const guild = guilds(realm, guildId);
  if (!guild.applicants.includes(player.id) || guildIdOf(player) !== 0) return;
  if (memberCount(guild) >= maxMembers(realm, guild)) return;
  acceptApplicant(player, guildId);
});

const ANSWER_DELAY_SECONDS = [15, 45] as const;

export function planBotDecision(player: Player, guildId: number) {
  const leader = player.realm.players.find(({ id }) => id === guilds(player.realm, guildId).leaderId);
  if (!leader?.isBot) return;
  acceptAsBot.plan(
    player,
    player.now() + dice(player, "Guild").int(...ANSWER_DELAY_SECONDS) * SECOND_MS,
    guildId,
  );
}

/**
 * Join first: the log entry and both messages are meant to show the guild with its new member.
 */
export function addMember(player: Player, guildId: number) {
  joinGuild(player, guildId);
  logGuildEvent(player.realm, guilds(player.realm, guildId), GuildLogType.Joined, player.name);
  sendPlayerGuildData(player);
  sendGuildData(player.realm, guildId);
  greetNewMember(player);
}

export function acceptApplicant(player: Player, guildId: number) {
  addMember(player, guildId);
  sendMembershipNotice(player, "accepted");
}

/**
 * The first `soon` bots join a new guild at intervals of `minutes` (minimum and maximum). After that one bot joins per
 * day.
 */
const BOT_JOIN_SCHEDULE = { soon: 3, minutes: [2, 3] } as const;

/** Into a guild that a real player leads. The bot applies if officers have to accept new members. */
const letBotJoin = onlineJob("Guild.knock", (player, count: number) => {
  const { realm } = player;
  const guildId = guildIdOf(player);
  // Returning before planNextBot ends the chain once the player has left or handed over the guild.
  if (guildId === 0 || guilds(realm, guildId).leaderId !== player.id) return;
  const guild = guilds(realm, guildId);
  const { level } = realm.row("t_FactionAdd", guild.joinInfo.lvId);
  const free = realm.players.filter(
    (one) =>
      one.isBot &&
      guildIdOf(one) === 0 &&
      chapterOfBot(one) > BOTS_JOIN_AFTER_CHAPTER &&
      levelOf(one) >= level &&
      !guild.applicants.includes(one.id),
  );
  // Prefers a bot that is online, otherwise takes the first that qualifies.
  const bot = free.find((one) => isOnline(one)) ?? free[0];
  if (bot && memberCount(guild) < maxMembers(realm, guild)) {
    if (guild.joinInfo.type === 0) {
      joinGuild(bot, guildId);
      logGuildEvent(realm, guild, GuildLogType.Joined, bot.name);
      sendGuildData(realm, guildId);
    } else {
      guild.applicants.push(bot.id);
      sendApplications(realm, guildId);
    }
  }
  // Planned even if no bot fitted or the guild was full, so places that become free later are
  // still filled.
  planNextBot(player, count + 1);
});

function planNextBot(player: Player, count: number) {
  // Counts 0, 1 and 2 wait 2 or 3 minutes each, so three bots come within 6 to 9 minutes. From
  // count 3 on the gap is a day.
  const gap =
    count < BOT_JOIN_SCHEDULE.soon
      ? dice(player, "Guild").int(...BOT_JOIN_SCHEDULE.minutes) * MINUTE_MS
      : DAY_MS;
  letBotJoin.plan(player, player.now() + gap, count);
}

/** Called when the player has founded the guild (`isNew`) or become its leader. */
export function scheduleBotApplicants(player: Player, isNew = true) {
  // Without this, a chain left from an earlier guild would run beside the new one.
  letBotJoin.cancel(player);
  planNextBot(player, isNew ? 0 : BOT_JOIN_SCHEDULE.soon);
}
