/** Mutual help in a guild: who has asked for what, and who lends a hand. */
import {
  ChatTypeI,
  chapterOf,
  DAY,
  dice,
  entries,
  GuildHelpType,
  grant,
  HOUR,
  MINUTE,
  onAgenda,
  type Player,
  type Realm,
  refuse,
  SECOND,
  startOfDay,
  tasteOf,
} from "#rules";
import { FURNACE_LEVELS, furnaceChapter, stepAt } from "../../balance";
import { type Message, spoken } from "../Chat/talk";
import { buildingRising, shortenBuilding } from "../Manor/thefts";
import { researchOf, shortenResearch } from "../Research/study";
import { shortenUpgrade, upgradeOf } from "../Stove/rules";
import { homeOf, membersOf, needGuild, own } from "./guilds";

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
      running(player: Player): { level: number; whole: number } | undefined;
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

/** By guild: what its real members have asked for. */
const asked = entries("Guild.help", () => ({ open: [] as Ask[] }));

const runs = (player: Player | undefined, { helpId, level }: Ask) =>
  player !== undefined && kinds[helpId]?.running(player)?.level === level;

/** A fellow's request of the day in which a time lies. */
function askOf(fellow: Player, time: number): Ask {
  const luck = tasteOf(fellow, `Guild.help ${startOfDay(time) / DAY}`);
  const level = stepAt(furnaceChapter, FURNACE_LEVELS, chapterOf(fellow));
  const at = startOfDay(time) + Math.floor((8 + 13 * luck.next()) * HOUR);
  return { playerId: fellow.id, helpId: GuildHelpType.Furnace, level, at };
}

/** What the fellows of a guild have asked for up to now, and still wait for. */
export const fellowAsks = (realm: Realm, guildId: number) =>
  membersOf(realm, guildId)
    .filter(({ isFellow }) => isFellow)
    .map((fellow) => askOf(fellow, realm.now()))
    .filter(({ at }) => at <= realm.now() && at > realm.now() - PATIENCE);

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
  !!map[playerId]?.helpValue[helpId]?.status.some(({ key }) => key === level);

/** Every open request, so that the others leave the lists. */
export function tellHelp(player: Player) {
  const seekHelps: HelpMap = {};
  for (const ask of openAsks(player.realm, homeOf(player))) add(seekHelps, ask);
  player.push("Guild_SyncHelpInfo", { seekHelps });
}

/** As the chat shows it. */
export const messageOf = (from: Player, { helpId, level, playerId, at }: Ask): Message => ({
  ...spoken(from, ChatTypeI.Guild),
  ...{ content: "公会求助", shareType: 3, shareParams: [helpId, level, playerId], receiveMs: at },
});

const lendHand = onAgenda("Guild.hand", (player, helpId: GuildHelpType, level: number, _hand: number) =>
  hasten(player, { helpId, level, playerId: player.id, at: 0 }),
);

function hasten(player: Player, ask: Ask) {
  const kind = kinds[ask.helpId];
  const running = kind?.running(player);
  if (!kind || running?.level !== ask.level) return;
  kind.shorten(player, Math.max(HELP.least, HELP.part * running.whole));
}

/** A player asks in the chat: only for what runs, once, and so often a day. */
export function askForHelp(player: Player, [helpId, level]: readonly number[]) {
  const guild = needGuild(player);
  const ask = { playerId: player.id, helpId, level, at: player.now() };
  if (!runs(player, ask)) refuse("Guild_ErrorData");
  const today = own(player).asked;
  const count = Object.values(today).reduce((sum, { status }) => sum + status.length, 0);
  today[helpId] ??= { helpId, status: [] };
  if (today[helpId].status.some(({ key }) => key === level)) refuse("Guild_ErrorData");
  if (count >= player.row("t_Faction", guild.level).helpLimit) refuse("Guild_ErrorData");
  today[helpId].status.push({ key: level, value: 1 });
  asked(player.realm, homeOf(player)).open.push(ask);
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
  const wanted = openAsks(player.realm, homeOf(player)).filter(
    (ask) => ask.playerId !== player.id && isIn(list, ask) && !isIn(state.given, ask),
  );
  if (wanted.length === 0) refuse("Guild_ErrorData");
  for (const ask of wanted) {
    add(state.given, ask);
    const other = player.realm.players.find(({ id }) => id === ask.playerId);
    if (other && !other.isFellow) hasten(other, ask);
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
