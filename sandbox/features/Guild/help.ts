/** Mutual help in a guild: who has asked for what, and who lends a hand. */
import {
  ChatTypeI,
  chapterOfBotAt,
  dayNumber,
  dice,
  GuildHelpType,
  grant,
  HOUR_MS,
  isOnline,
  keyedMemory,
  MINUTE_MS,
  onlineJob,
  type Player,
  partition,
  type Realm,
  refuse,
  repeatableDice,
  SECOND_MS,
  startOfDay,
  timeWhenBotIsOnline,
} from "#rules";
import { FURNACE_LEVELS, furnaceChapter, stepAt } from "../../balance";
import { type Message, newMessage, sendToChannel } from "../Chat/messages";
import { runningBuildingUpgrade, shortenBuildingUpgrade } from "../Manor/manorEvents";
import { runningResearch, shortenResearch } from "../Research/researchState";
import { shortenUpgrade, upgradeOf } from "../Stove/rules";
import { guildIdOf, guildPlayerState, guilds, membersOf, requireGuild } from "./guilds";

interface HelpRequest {
  playerId: number;
  helpId: GuildHelpType;
  level: number;
  at: number;
}

/** What can be sped up: what runs of it, and how. */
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

/** Each hand takes off so much, or this part of the whole, whichever is more. */
const HELP = { least: 2 * MINUTE_MS, part: 0.02 };
/** So many fellows answer a player, within this time. */
const HANDS = { least: 3, most: 5, from: 10, to: 600 };
/** A fellow asks once a day, and waits so long. */
const PATIENCE = 6 * HOUR_MS;
/** So many requests are open on the day on which somebody joins: the rest is asked as they walk in. */
const WELCOME = 3;

/** So old is a realm when its first guilds are founded. */
const FIRST_GUILDS = 1.5 * HOUR_MS;
const THANKS_AFTER = 4 * SECOND_MS;

/** By guild: what its real members have asked for. */
const asked = keyedMemory("Guild.help", () => ({ open: [] as HelpRequest[] }));

function runs(player: Player | undefined, { helpId, level }: HelpRequest) {
  const running = player && kinds[helpId]?.running(player);
  return running !== undefined && running.level === level;
}

/** A fellow's request of the day in which a time lies. */
export function botHelpRequest(bot: Player, time: number): HelpRequest {
  const at = timeWhenBotIsOnline(bot, time, repeatableDice(bot, `Guild.help ${dayNumber(time)}`).next());
  const chapter = chapterOfBotAt(bot, Math.max(at, bot.record.createdAt + FIRST_GUILDS));
  const level = stepAt(furnaceChapter, FURNACE_LEVELS, chapter);
  return { playerId: bot.id, helpId: GuildHelpType.Furnace, level, at };
}

/** What the fellows of a guild have asked for up to now, and still wait for. */
export function openBotRequests(realm: Realm, guildId: number) {
  const now = realm.now();
  const { members } = guilds(realm, guildId);
  const [bots, players] = partition(membersOf(realm, guildId), ({ isBot }) => isBot);
  const isOpen = ({ at }: HelpRequest) => at <= now && at > now - PATIENCE;
  const [open, others] = partition(
    bots.map((bot) => botHelpRequest(bot, now)),
    isOpen,
  );
  const arrived = Math.max(0, ...players.map(({ id }) => members[id].joined));
  if (arrived < startOfDay(now)) return open;
  const welcome = others
    .slice(0, Math.max(0, WELCOME - open.length))
    .map((ask) => ({ ...ask, at: Math.max(arrived, members[ask.playerId].joined) }));
  return [...open, ...welcome.filter(isOpen)];
}

/** When a fellow's request is done without any help. */
export const requestEnd = ({ at }: { at: number }) => at + PATIENCE;

function openAsks(realm: Realm, guildId: number) {
  const state = asked(realm, guildId);
  const members = membersOf(realm, guildId);
  state.open = state.open.filter((ask) =>
    runs(
      members.find(({ id }) => id === ask.playerId),
      ask,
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

/** Every open request, so that the others leave the lists. */
export function tellHelp(player: Player) {
  const seekHelps: HelpMap = {};
  for (const ask of openAsks(player.realm, guildIdOf(player))) add(seekHelps, ask);
  player.push("Guild_SyncHelpInfo", { seekHelps });
}

/** All members hear it who are there. */
function tellAll(realm: Realm, guildId: number) {
  for (const member of membersOf(realm, guildId)) if (member.hasSession) tellHelp(member);
}

/** What a member has asked for is done: it leaves the others' lists. */
const over = onlineJob(
  "Guild.helped",
  (realm: Realm, guildId: number, _playerId: number, _helpId: GuildHelpType) => tellAll(realm, guildId),
);

/** As the chat shows it. */
export const messageOf = (from: Player, { helpId, level, playerId, at }: HelpRequest): Message => ({
  ...newMessage(from, ChatTypeI.Guild),
  content: "公会求助",
  shareType: 3,
  shareParams: [helpId, level, playerId],
  receiveMs: at,
});

/** A fellow lends a hand; the first one says so. */
const lendHand = onlineJob("Guild.hand", (player, helpId: GuildHelpType, level: number, hand: number) => {
  const time = hasten(player, { helpId, level, playerId: player.id, at: 0 });
  const bot = membersOf(player.realm, guildIdOf(player)).find((one) => one.isBot && isOnline(one));
  if (time > 0 && hand === 0 && bot) speak(bot, `搭了把手，省下${minutes(time)}分钟。`);
});

/** Who has been helped says thanks. */
const thank = onlineJob("Guild.thanks", (player, botId: number, time: number) => {
  const bot = membersOf(player.realm, guildIdOf(player)).find(({ id }) => id === botId);
  if (bot) speak(bot, `快了${minutes(time)}分钟，多谢诸位。`);
});

const minutes = (time: number) => Math.round(time / MINUTE_MS);
const speak = (bot: Player, content: string) => sendToChannel("Guild", bot, { content, shareType: 9 });

const handOf = (whole: number) => Math.max(HELP.least, HELP.part * whole);

/** Answers how much time that has taken off. */
function hasten(player: Player, ask: HelpRequest) {
  const kind = kinds[ask.helpId];
  const running = kind?.running(player);
  if (!kind || running?.level !== ask.level) return 0;
  const time = handOf(running.whole);
  kind.shorten(player, time);
  awaitEnd(player, ask);
  return time;
}

function awaitEnd(player: Player, { helpId, level }: HelpRequest) {
  const { realm } = player;
  const running = kinds[helpId]?.running(player);
  if (running?.level !== level) tellAll(realm, guildIdOf(player));
  else over.plan(realm, running.end + SECOND_MS, guildIdOf(player), player.id, helpId);
}

/** A player asks in the chat: only for what runs, once, and so often a day. */
export function askForHelp(player: Player, [helpId, level]: readonly number[]) {
  const guild = requireGuild(player);
  const ask = { playerId: player.id, helpId, level, at: player.now() };
  if (!runs(player, ask)) refuse("Guild_ErrorData");
  const today = guildPlayerState(player).asked;
  const count = Object.values(today).reduce((sum, { status }) => sum + status.length, 0);
  today[helpId] ??= { helpId, status: [] };
  if (today[helpId].status.some(({ key }) => key === level)) refuse("Guild_SeekHelpTypeRepetition");
  if (count >= player.row("t_Faction", guild.level).helpLimit) refuse("Guild_ErrorData");
  today[helpId].status.push({ key: level, value: 1 });
  // One of a kind: yesterday's may still be open, and what was asked before leaves the lists first.
  const state = asked(player.realm, guildIdOf(player));
  state.open = [...state.open.filter((one) => one.playerId !== player.id || one.helpId !== helpId), ask];
  tellAll(player.realm, guildIdOf(player));
  awaitEnd(player, ask);
  const bots = membersOf(player.realm, guildIdOf(player)).filter(({ isBot }) => isBot);
  const luck = dice(player, "Guild.help");
  const hands = Math.min(bots.length, luck.int(HANDS.least, HANDS.most));
  for (let hand = 0; hand < hands; hand++)
    lendHand.plan(player, player.now() + luck.int(HANDS.from, HANDS.to) * SECOND_MS, helpId, level, hand);
  return { shareParams: [helpId, level, player.id] };
}

/** Answers requests of others; the first ones of a day are paid. */
export function giveHelp(player: Player, list: HelpMap) {
  requireGuild(player);
  const state = guildPlayerState(player);
  const { reward, rewardMax } = player.row("t_FactionConst", 0);
  const open = openAsks(player.realm, guildIdOf(player)).filter(
    (ask) => ask.playerId !== player.id && isIn(list, ask),
  );
  const wanted = open.filter((ask) => !isIn(state.given, ask));
  if (wanted.length === 0) refuse(open.length > 0 ? "Guild_HelpSamePlayerRepetition" : "Guild_ErrorData");
  const bots: HelpRequest[] = [];
  for (const ask of wanted) {
    add(state.given, ask);
    const other = player.realm.players.find(({ id }) => id === ask.playerId);
    if (other?.isBot) bots.push(ask);
    else if (other) hasten(other, ask);
  }
  const [first] = bots;
  if (first) {
    const { upTime } = player.row("t_FurnaceUp", first.level);
    thank.plan(player, player.now() + THANKS_AFTER, first.playerId, handOf(upTime * SECOND_MS));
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
