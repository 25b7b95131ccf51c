/** Members ask for help with an upgrade, and others shorten it. */
import {
  ChatTypeI,
  chapterOfBotAt,
  dayNumber,
  dice,
  GuildHelpType,
  grant,
  HOUR_MS,
  isOnline,
  MINUTE_MS,
  onlineJob,
  type Player,
  partition,
  type Realm,
  refuse,
  repeatableDice,
  SECOND_MS,
  startOfDay,
  stateById,
  timeWhenBotIsOnline,
} from "#rules";
import { FURNACE_LEVELS, furnaceChapter, stepAt } from "../../balance";
import { type Message, newMessage, sendToChannel } from "../Chat/messages";
import { runningBuildingUpgrade, shortenBuildingUpgrade } from "../Manor/theftsAndUpgrades";
import { runningResearch, shortenResearch } from "../Research/researchState";
import { shortenUpgrade, upgradeOf } from "../Stove/rules";
import { guildIdOf, guildPlayerState, guilds, membersOf, requireGuild } from "./guilds";

interface HelpRequest {
  playerId: number;
  helpId: GuildHelpType;
  level: number;
  at: number;
}

const kinds: Partial<
  Record<
    GuildHelpType,
    {
      running(player: Player): { level: number; whole: number; end: number } | undefined;
      shorten(player: Player, time: number): void;
    }
  >
> = {
  [GuildHelpType.Furnace]: { running: upgradeOf, shorten: shortenUpgrade },
  [GuildHelpType.Research]: { running: runningResearch, shorten: shortenResearch },
  [GuildHelpType.DrugManor]: { running: runningBuildingUpgrade, shorten: shortenBuildingUpgrade },
};

/** One member's help shortens an upgrade by `min` ms, or by `part` of its whole duration if that is more. */
const HELP = { min: 2 * MINUTE_MS, part: 0.02 };
/** How many bots help a player with an upgrade, and after how many seconds. */
const BOT_HELPERS = { min: 3, max: 5, from: 10, to: 600 };
/** A bot asks for help once a day. Its request stays open for this long, or until midnight. */
const REQUEST_DURATION_MS = 6 * HOUR_MS;
/**
 * When a player joins, at least this many bots have an open request. Those without one ask at that moment instead of
 * their usual time.
 */
const WELCOME_REQUESTS = 3;

/**
 * About this long after a server's start, its first player unlocks the guilds. If a bot's request is dated earlier, it
 * names the furnace level that the bot has at this time.
 */
const FIRST_GUILDS_AFTER_MS = 1.5 * HOUR_MS;
const THANKS_AFTER = 4 * SECOND_MS;

/** Of real members. */
export const memberRequests = stateById("Guild.help", () => ({ open: [] as HelpRequest[] }));

function isUpgradeRunning(player: Player | undefined, { helpId, level }: HelpRequest) {
  const running = player && kinds[helpId]?.running(player);
  return running !== undefined && running.level === level;
}

/** On the day of the given time. */
export function botHelpRequest(bot: Player, time: number): HelpRequest {
  const at = timeWhenBotIsOnline(bot, time, repeatableDice(bot, `Guild.help ${dayNumber(time)}`).next());
  const chapter = chapterOfBotAt(bot, Math.max(at, bot.record.createdAt + FIRST_GUILDS_AFTER_MS));
  const level = Math.min(stepAt(furnaceChapter, FURNACE_LEVELS, chapter), FURNACE_LEVELS - 1);
  return { playerId: bot.id, helpId: GuildHelpType.Furnace, level, at };
}

export function openBotRequests(realm: Realm, guildId: number) {
  const now = realm.now();
  const { members } = guilds(realm, guildId);
  const joined = ({ id }: Player) => members[id].joined;
  const [bots, players] = partition(membersOf(realm, guildId), ({ isBot }) => isBot);
  const isOpen = ({ at }: HelpRequest, time: number) => at <= time && at > time - REQUEST_DURATION_MS;
  const arrived = Math.max(0, ...players.map(joined));
  return bots
    .toSorted((a, b) => joined(a) - joined(b))
    .map((bot, index) => {
      const request = botHelpRequest(bot, now);
      const asksNewMember =
        index < WELCOME_REQUESTS && arrived >= startOfDay(now) && !isOpen(request, arrived);
      return asksNewMember ? { ...request, at: Math.max(arrived, joined(bot)) } : request;
    })
    .filter((request) => isOpen(request, now));
}

/** When a bot's upgrade would end without help. */
export const requestEnd = ({ at }: { at: number }) => at + REQUEST_DURATION_MS;

function openRequests(realm: Realm, guildId: number) {
  const state = memberRequests(realm, guildId);
  const members = membersOf(realm, guildId);
  state.open = state.open.filter((request) =>
    isUpgradeRunning(
      members.find(({ id }) => id === request.playerId),
      request,
    ),
  );
  return [...state.open, ...openBotRequests(realm, guildId)];
}

type HelpMap = Record<number, Records["GuildHelp"]>;

function add(map: HelpMap, { playerId, helpId, level }: HelpRequest) {
  map[playerId] ??= { playerId, helpValue: {} };
  map[playerId].helpValue[helpId] ??= { helpId, status: [] };
  map[playerId].helpValue[helpId].status.push({ key: level, value: 1 });
}

const isIn = (map: HelpMap, { playerId, helpId, level }: HelpRequest) =>
  !!map[playerId]?.helpValue?.[helpId]?.status?.some(({ key }) => key === level);

/** All open ones. The client removes all others from its list. */
export function sendHelpRequests(player: Player) {
  const seekHelps: HelpMap = {};
  for (const request of openRequests(player.realm, guildIdOf(player))) add(seekHelps, request);
  player.push("Guild_SyncHelpInfo", { seekHelps });
}

export function sendHelpRequestsToMembers(realm: Realm, guildId: number) {
  for (const member of membersOf(realm, guildId)) if (member.hasSession) sendHelpRequests(member);
}

const removeEndedRequest = onlineJob(
  "Guild.helped",
  (realm: Realm, guildId: number, _playerId: number, _helpId: GuildHelpType) =>
    sendHelpRequestsToMembers(realm, guildId),
);

export const messageOf = (from: Player, { helpId, level, playerId, at }: HelpRequest): Message => ({
  ...newMessage(from, ChatTypeI.Guild),
  content: "公会求助",
  shareType: 3,
  shareParams: [helpId, level, playerId],
  receiveMs: at,
});

const helpAsBot = onlineJob(
  "Guild.hand",
  (player, helpId: GuildHelpType, level: number, helperIndex: number) => {
    const time = applyHelp(player, { helpId, level, playerId: player.id, at: 0 });
    const bot = membersOf(player.realm, guildIdOf(player)).find((one) => one.isBot && isOnline(one));
    if (time > 0 && helperIndex === 0 && bot) speak(bot, `搭了把手，省下${minutes(time)}分钟。`);
  },
);

const thank = onlineJob("Guild.thanks", (player, botId: number, time: number) => {
  const bot = membersOf(player.realm, guildIdOf(player)).find(({ id }) => id === botId);
  if (bot) speak(bot, `快了${minutes(time)}分钟，多谢诸位。`);
});

const minutes = (time: number) => Math.round(time / MINUTE_MS);
const speak = (bot: Player, content: string) => sendToChannel("Guild", bot, { content, shareType: 9 });

const timeSaved = (duration: number) => Math.max(HELP.min, HELP.part * duration);

/** Returns the milliseconds saved. */
function applyHelp(player: Player, request: HelpRequest) {
  const kind = kinds[request.helpId];
  const running = kind?.running(player);
  if (!kind || running?.level !== request.level) return 0;
  const time = timeSaved(running.whole);
  kind.shorten(player, time);
  planRemoval(player, request);
  return time;
}

function planRemoval(player: Player, { helpId, level }: HelpRequest) {
  const { realm } = player;
  const running = kinds[helpId]?.running(player);
  if (running?.level !== level) sendHelpRequestsToMembers(realm, guildIdOf(player));
  else removeEndedRequest.plan(realm, running.end + SECOND_MS, guildIdOf(player), player.id, helpId);
}

/** The player sends the request as a chat message. */
export function askForHelp(player: Player, [helpId, level]: readonly number[]) {
  const guild = requireGuild(player);
  const request = { playerId: player.id, helpId, level, at: player.now() };
  if (!isUpgradeRunning(player, request)) refuse("Guild_ErrorData");
  const today = guildPlayerState(player).asked;
  const count = Object.values(today).reduce((sum, { status }) => sum + status.length, 0);
  today[helpId] ??= { helpId, status: [] };
  if (today[helpId].status.some(({ key }) => key === level)) refuse("Guild_SeekHelpTypeRepetition");
  if (count >= player.row("t_Faction", guild.level).helpLimit) refuse("Guild_ErrorData");
  today[helpId].status.push({ key: level, value: 1 });
  // A player has only one open request of each kind, so replace an earlier one. Update the members' lists before the
  // chat message arrives: they would ignore it if they still contained a request whose upgrade has ended early.
  const state = memberRequests(player.realm, guildIdOf(player));
  state.open = [...state.open.filter((one) => one.playerId !== player.id || one.helpId !== helpId), request];
  sendHelpRequestsToMembers(player.realm, guildIdOf(player));
  planRemoval(player, request);
  const bots = membersOf(player.realm, guildIdOf(player)).filter(({ isBot }) => isBot);
  const random = dice(player, "Guild.help");
  const helperCount = Math.min(bots.length, random.int(BOT_HELPERS.min, BOT_HELPERS.max));
  for (let helperIndex = 0; helperIndex < helperCount; helperIndex++)
    helpAsBot.plan(
      player,
      player.now() + random.int(BOT_HELPERS.from, BOT_HELPERS.to) * SECOND_MS,
      helpId,
      level,
      helperIndex,
    );
  return { shareParams: [helpId, level, player.id] };
}

export function giveHelp(player: Player, list: HelpMap) {
  requireGuild(player);
  const state = guildPlayerState(player);
  const { reward, rewardMax } = player.row("t_FactionConst", 0);
  const open = openRequests(player.realm, guildIdOf(player)).filter(
    (request) => request.playerId !== player.id && isIn(list, request),
  );
  const wanted = open.filter((request) => !isIn(state.given, request));
  if (wanted.length === 0) refuse(open.length > 0 ? "Guild_HelpSamePlayerRepetition" : "Guild_ErrorData");
  const bots: HelpRequest[] = [];
  for (const request of wanted) {
    add(state.given, request);
    const other = player.realm.players.find(({ id }) => id === request.playerId);
    if (other?.isBot) bots.push(request);
    else if (other) applyHelp(other, request);
  }
  const [first] = bots;
  if (first) {
    const { upTime } = player.row("t_FurnaceUp", first.level);
    thank.plan(player, player.now() + THANKS_AFTER, first.playerId, timeSaved(upTime * SECOND_MS));
  }
  const paid = Math.min(wanted.length, rewardMax - state.paid);
  state.paid += paid;
  return {
    reward: grant(
      player,
      Array.from({ length: paid }, () => reward[0]),
      "Guild_Help",
    ),
  };
}
