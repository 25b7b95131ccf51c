/** Mutual help in a guild: who has asked for what, and who lends a hand. */
import {
  ChatTypeI,
  chapterAt,
  dayOf,
  dice,
  entries,
  GuildHelpType,
  grant,
  HOUR,
  isThere,
  MINUTE,
  onAgenda,
  type Player,
  partition,
  playingAt,
  type Realm,
  refuse,
  SECOND,
  startOfDay,
  tasteOf,
} from "#rules";
import { FURNACE_LEVELS, furnaceChapter, stepAt } from "../../balance";
import { type Message, say, spoken } from "../Chat/talk";
import { buildingRising, shortenBuilding } from "../Manor/thefts";
import { researchOf, shortenResearch } from "../Research/study";
import { shortenUpgrade, upgradeOf } from "../Stove/rules";
import { guilds, homeOf, membersOf, needGuild, own } from "./guilds";

interface Ask {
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
  [GuildHelpType.Research]: { running: researchOf, shorten: shortenResearch },
  [GuildHelpType.DrugManor]: { running: buildingRising, shorten: shortenBuilding },
};

/** Each hand takes off so much, or this part of the whole, whichever is more. */
const HELP = { least: 2 * MINUTE, part: 0.02 };
/** So many fellows answer a player, within this time. */
const HANDS = { least: 3, most: 5, from: 10, to: 600 };
/** A fellow asks once a day, and waits so long. */
const PATIENCE = 6 * HOUR;
/** So many requests are open on the day on which somebody joins: the rest is asked as they walk in. */
const WELCOME = 3;

/** So old is a realm when its first guilds are founded. */
const FIRST_GUILDS = 1.5 * HOUR;
const THANKS_AFTER = 4 * SECOND;

/** By guild: what its real members have asked for. */
const asked = entries("Guild.help", () => ({ open: [] as Ask[] }));

function runs(player: Player | undefined, { helpId, level }: Ask) {
  const running = player && kinds[helpId]?.running(player);
  return running !== undefined && running.level === level;
}

/** A fellow's request of the day in which a time lies. */
export function askOf(fellow: Player, time: number): Ask {
  const at = playingAt(fellow, time, tasteOf(fellow, `Guild.help ${dayOf(time)}`).next());
  const chapter = chapterAt(fellow, Math.max(at, fellow.record.createdAt + FIRST_GUILDS));
  const level = stepAt(furnaceChapter, FURNACE_LEVELS, chapter);
  return { playerId: fellow.id, helpId: GuildHelpType.Furnace, level, at };
}

/** What the fellows of a guild have asked for up to now, and still wait for. */
export function fellowAsks(realm: Realm, guildId: number) {
  const now = realm.now();
  const { members } = guilds(realm, guildId);
  const [fellows, players] = partition(membersOf(realm, guildId), ({ isFellow }) => isFellow);
  const isOpen = ({ at }: Ask) => at <= now && at > now - PATIENCE;
  const [open, others] = partition(
    fellows.map((fellow) => askOf(fellow, now)),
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
export const endOf = ({ at }: { at: number }) => at + PATIENCE;

function openAsks(realm: Realm, guildId: number) {
  const state = asked(realm, guildId);
  const members = membersOf(realm, guildId);
  state.open = state.open.filter((ask) =>
    runs(
      members.find(({ id }) => id === ask.playerId),
      ask,
    ),
  );
  return [...state.open, ...fellowAsks(realm, guildId)];
}

type HelpMap = Record<number, Records["GuildHelp"]>;

function add(map: HelpMap, { playerId, helpId, level }: Ask) {
  map[playerId] ??= { playerId, helpValue: {} };
  map[playerId].helpValue[helpId] ??= { helpId, status: [] };
  map[playerId].helpValue[helpId].status.push({ key: level, value: 1 });
}

const isIn = (map: HelpMap, { playerId, helpId, level }: Ask) =>
  !!map[playerId]?.helpValue?.[helpId]?.status?.some(({ key }) => key === level);

/** Every open request, so that the others leave the lists. */
export function tellHelp(player: Player) {
  const seekHelps: HelpMap = {};
  for (const ask of openAsks(player.realm, homeOf(player))) add(seekHelps, ask);
  player.push("Guild_SyncHelpInfo", { seekHelps });
}

/** All members hear it who are there. */
function tellAll(realm: Realm, guildId: number) {
  for (const member of membersOf(realm, guildId)) if (member.mayHear) tellHelp(member);
}

/** What a member has asked for is done: it leaves the others' lists. */
const over = onAgenda(
  "Guild.helped",
  (realm: Realm, guildId: number, _playerId: number, _helpId: GuildHelpType) => tellAll(realm, guildId),
);

/** As the chat shows it. */
export const messageOf = (from: Player, { helpId, level, playerId, at }: Ask): Message => ({
  ...spoken(from, ChatTypeI.Guild),
  content: "公会求助",
  shareType: 3,
  shareParams: [helpId, level, playerId],
  receiveMs: at,
});

/** A fellow lends a hand; the first one says so. */
const lendHand = onAgenda("Guild.hand", (player, helpId: GuildHelpType, level: number, hand: number) => {
  const time = hasten(player, { helpId, level, playerId: player.id, at: 0 });
  const fellow = membersOf(player.realm, homeOf(player)).find((one) => one.isFellow && isThere(one));
  if (time > 0 && hand === 0 && fellow) speak(fellow, `搭了把手，省下${minutes(time)}分钟。`);
});

/** Who has been helped says thanks. */
const thank = onAgenda("Guild.thanks", (player, fellowId: number, time: number) => {
  const fellow = membersOf(player.realm, homeOf(player)).find(({ id }) => id === fellowId);
  if (fellow) speak(fellow, `快了${minutes(time)}分钟，多谢诸位。`);
});

const minutes = (time: number) => Math.round(time / MINUTE);
const speak = (fellow: Player, content: string) => say("Guild", fellow, { content, shareType: 9 });

const handOf = (whole: number) => Math.max(HELP.least, HELP.part * whole);

/** Answers how much time that has taken off. */
function hasten(player: Player, ask: Ask) {
  const kind = kinds[ask.helpId];
  const running = kind?.running(player);
  if (!kind || running?.level !== ask.level) return 0;
  const time = handOf(running.whole);
  kind.shorten(player, time);
  awaitEnd(player, ask);
  return time;
}

function awaitEnd(player: Player, { helpId, level }: Ask) {
  const { realm } = player;
  const running = kinds[helpId]?.running(player);
  if (running?.level !== level) tellAll(realm, homeOf(player));
  else over.plan(realm, running.end + SECOND, homeOf(player), player.id, helpId);
}

/** A player asks in the chat: only for what runs, once, and so often a day. */
export function askForHelp(player: Player, [helpId, level]: readonly number[]) {
  const guild = needGuild(player);
  const ask = { playerId: player.id, helpId, level, at: player.now() };
  if (!runs(player, ask)) refuse("Guild_ErrorData");
  const today = own(player).asked;
  const count = Object.values(today).reduce((sum, { status }) => sum + status.length, 0);
  today[helpId] ??= { helpId, status: [] };
  if (today[helpId].status.some(({ key }) => key === level)) refuse("Guild_SeekHelpTypeRepetition");
  if (count >= player.row("t_Faction", guild.level).helpLimit) refuse("Guild_ErrorData");
  today[helpId].status.push({ key: level, value: 1 });
  // One of a kind: yesterday's may still be open, and what was asked before leaves the lists first.
  const state = asked(player.realm, homeOf(player));
  state.open = [...state.open.filter((one) => one.playerId !== player.id || one.helpId !== helpId), ask];
  tellAll(player.realm, homeOf(player));
  awaitEnd(player, ask);
  const fellows = membersOf(player.realm, homeOf(player)).filter(({ isFellow }) => isFellow);
  const luck = dice(player, "Guild.help");
  const hands = Math.min(fellows.length, luck.int(HANDS.least, HANDS.most));
  for (let hand = 0; hand < hands; hand++)
    lendHand.plan(player, player.now() + luck.int(HANDS.from, HANDS.to) * SECOND, helpId, level, hand);
  return { shareParams: [helpId, level, player.id] };
}

/** Answers requests of others; the first ones of a day are paid. */
export function giveHelp(player: Player, list: HelpMap) {
  needGuild(player);
  const state = own(player);
  const { reward, rewardMax } = player.row("t_FactionConst", 0);
  const open = openAsks(player.realm, homeOf(player)).filter(
    (ask) => ask.playerId !== player.id && isIn(list, ask),
  );
  const wanted = open.filter((ask) => !isIn(state.given, ask));
  if (wanted.length === 0) refuse(open.length > 0 ? "Guild_HelpSamePlayerRepetition" : "Guild_ErrorData");
  const fellows: Ask[] = [];
  for (const ask of wanted) {
    add(state.given, ask);
    const other = player.realm.players.find(({ id }) => id === ask.playerId);
    if (other?.isFellow) fellows.push(ask);
    else if (other) hasten(other, ask);
  }
  const [first] = fellows;
  if (first) {
    const { upTime } = player.row("t_FurnaceUp", first.level);
    thank.plan(player, player.now() + THANKS_AFTER, first.playerId, handOf(upTime * SECOND));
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
