/** Updates each valley once a second while a player is in it. */
import { ChatTypeI, isOnline, type Player, type Realm, SECOND_MS, seededDice, setAlarm } from "#rules";
import { deliver, type Message, newMessage } from "../Chat/messages";
import { bossLifeOf, type DamageRanking, damageRanking, hpOf, type Life, raiseDueShield } from "./bossLives";
import {
  connectedOf,
  fightersOf,
  infoOf,
  presenceOf,
  sendToPlayers,
  visitOf,
  visitors,
} from "./playersInValleys";
import { protectionEnd, robByBots } from "./robbing";
import { botsInValley, cachedProfileOf, calculateOnePower, type Presence } from "./valleyBots";
import { type Boss, type Valley, valleys } from "./valleys";

/**
 * One alarm name for the whole league, as a single tick serves all valleys.
 */
const TICK_ALARM = "SceneBoss.beat";
/** For all bosses of a valley. Players who fight get their own boss's HP every second. */
const HP_UPDATE_SECONDS = 3;
/** Every `every` seconds a bot may speak: about two lines a minute. */
const TALK = { every: 24, chance: 0.8 };
const EARLIER_CHAT_LINES = 6;
const SAYINGS = [
  "山谷里的风真舒服。",
  "背风的石头最好坐。",
  "茶还温着，歇一口。",
  "今天的刀磨得快。",
  "巨兽的脚印比屋子还大。",
];
/** What bots say about a boss ("%s"), by its state. */
const TOPICS = {
  fallen: [
    "%s睡着了，歇口气。",
    "喝口茶，等它醒来。",
    "坐下倒倒鞋里的沙。",
    "草帽找回来了，扁了。",
    "四下一静，听见溪水。",
  ],
  nearlyDown: [
    "%s快倒了。",
    "就差最后一口气了。",
    "它打了个晃，我也是。",
    "再撑一会儿就收工。",
    "手里的剑也喘上了。",
  ],
  shielded: ["护盾合上了，等一等。", "敲在盾上，手都麻了。", "护盾亮得能照镜子。", "趁它躲着，磨磨剑。"],
  awake: [
    "%s醒了，人来得真快。",
    "刚开打，别急。",
    "它一动，地上的茶碗也动。",
    "袖子卷好，慢慢来。",
    "茶先搁石头上，回头喝。",
  ],
  fighting: [
    "%s皮真厚。",
    "打了这么久，手都酸了。",
    "人多就是热闹。",
    "风一卷，草帽没了。",
    "它一震，茶洒了一半。",
    "绕着它跑，省得认路。",
  ],
};
/**
 * Only the list sent is cut to this. `calculateOnePower` and `robByBots` work on the full ranking.
 */
const MAX_RANKS = 20;

/**
 * What each valley's players were last told about who is where. `sendPeopleChanges` compares with
 * it, so it must match what was really sent, or clients keep figures that have left or miss new
 * ones. The inner map is replaced as a whole, not altered.
 */
const sentPeople = new WeakMap<Realm, Map<Valley, Map<Player, Presence>>>();

function sentPeopleIn(league: Realm, valley: Valley) {
  const all = sentPeople.get(league) ?? new Map<Valley, Map<Player, Presence>>();
  sentPeople.set(league, all);
  return { get: () => all.get(valley), set: (people: Map<Player, Presence>) => all.set(valley, people) };
}

/** Real players come first: in a crowd not everybody is drawn. */
function peopleIn(league: Realm, valley: Valley) {
  // Visitors who aren't online are neither drawn nor counted, so bots can take their room. They
  // still belong to `visitors`.
  const real = visitors(league, valley).filter((player) => isOnline(player));
  const bots = botsInValley(league, valley, real.length, (boss) => bossLifeOf(league, boss));
  return new Map([...real.map((player) => [player, presenceOf(visitOf(player)!)] as const), ...bots]);
}

/**
 * All players in the valley see the same ones. If a player enters an empty valley, nobody has been sent an update, so
 * the last one may be old.
 */
export function visiblePeople(league: Realm, valley: Valley, wasEmpty = false) {
  // Whoever enters gets the stored map, not a fresh one, since the next changes are counted from
  // it. A fresh one is made only if the valley was empty or nothing is stored, and is then stored
  // as the new starting point.
  const known = sentPeopleIn(league, valley);
  const people = (!wasEmpty && known.get()) || peopleIn(league, valley);
  known.set(people);
  return people;
}

/**
 * Sends the differences between the stored map and a new one: a departure by id, a newcomer as a
 * whole entry, and for the rest position and state separately. A bot that goes from walking to
 * fighting boss 12 usually causes two messages, one that stands still causes none.
 */
export function sendPeopleChanges(league: Realm, valley: Valley) {
  const known = sentPeopleIn(league, valley);
  // With nothing stored, the old map is empty and everybody is sent as new.
  const [before, now] = [known.get() ?? new Map<Player, Presence>(), peopleIn(league, valley)];
  const all = visitors(league, valley);
  known.set(now);
  for (const player of before.keys())
    if (!now.has(player)) sendToPlayers(all, "SceneBoss_SyncPlayerLeave", { playerId: player.id });
  for (const [player, presence] of now) {
    const last = before.get(player);
    const { x, y, state } = presence;
    if (!last) sendToPlayers(all, "SceneBoss_SyncPlayerInfo", infoOf(player, presence));
    else {
      if (last.x !== x || last.y !== y)
        sendToPlayers(all, "SceneBoss_SyncPos", { playerId: player.id, pos: { x, y } });
      if (last.state !== state)
        sendToPlayers(all, "SceneBoss_SyncPlayerState", { playerId: player.id, state });
    }
  }
  // The number of fighters is compared apart from the people. If one fighter leaves boss 12 and
  // another joins within the same second, the count stays equal and isn't sent, though both
  // changes of state are.
  for (const { index } of valley.bosses) {
    const [then, fightingNum] = [before, now].map((people) => countAt(people, index));
    if (then !== fightingNum)
      sendToPlayers(all, "SceneBoss_SyncPlayerState", { bossIndex: index, fightingNum });
  }
}

/**
 * Counts bots and real players alike. Boss numbers start at 11, so those with state 0 never match.
 */
export const countAt = (people: Map<Player, Presence>, index: number) =>
  [...people.values()].filter(({ state }) => state === index).length;

const ranksOf = (ranks: readonly DamageRanking[]): Records["SceneBossRankEntry"][] =>
  ranks.slice(0, MAX_RANKS).map(({ player, value }) => ({
    id: player.id,
    playerId: player.id,
    miniPlayer: cachedProfileOf(player),
    value,
    valueStr: `${protectionEnd(player)}`,
  }));

/** The bots' damage can make the shield due, too. */
export function raiseShieldAndNotify(league: Realm, boss: Boss, life: Life) {
  // Everything below runs only when a shield was raised just now. `shieldUntil` and the HP are
  // read after that call, so that the message describes the new shield.
  if (!raiseDueShield(boss, life, league.now())) return;
  const body = { protectionTime: life.shieldUntil, hp: hpOf(boss, life, league.now()) };
  sendToPlayers(fightersOf(league, boss), "SceneBoss_SyncProtected", body);
}

/**
 * The order matters. The shield comes first, so that ranking and HP follow from it. The message is
 * built last, because `ranksOf` reads the profile that `calculateOnePower` has just completed and
 * the protection times as they are after `robByBots`. Nothing is done for a defeated boss or
 * without connected fighters.
 */
function updateBossFight(league: Realm, boss: Boss) {
  const fighters = connectedOf(fightersOf(league, boss));
  const life = bossLifeOf(league, boss);
  if (fighters.length === 0 || life.fell) return;
  raiseShieldAndNotify(league, boss, life);
  const ranks = damageRanking(league, boss, life, league.now());
  // Fills in one missing combat power per boss and second, so the ranks of ten new bots are
  // complete after ten ticks.
  calculateOnePower(ranks.map(({ player }) => player));
  robByBots(life, ranks, fighters);
  const body = { hp: hpOf(boss, life, league.now()), ranks: ranksOf(ranks) };
  sendToPlayers(fighters, "SceneBoss_SyncFightingBossInfo", body);
}

const hpsIn = (league: Realm, valley: Valley) =>
  valley.bosses.map((boss) => ({
    key: boss.index,
    value: hpOf(boss, bossLifeOf(league, boss), league.now()),
  }));

/**
 * The first match wins, so the order decides. A boss with 20% of its HP counts as nearly down even
 * behind a shield, and at 90% a shielded one is "shielded", not "awake". Exactly 85% is already
 * "fighting".
 */
function stateOf(boss: Boss, life: Life, now: number): keyof typeof TOPICS {
  const left = hpOf(boss, life, now) / boss.hp;
  if (life.fell) return "fallen";
  if (left < 0.25) return "nearlyDown";
  if (life.shieldUntil > now) return "shielded";
  return left > 0.85 ? "awake" : "fighting";
}

/**
 * `turn` is the time in seconds and must be a multiple of `TALK.every`, because their quotient is
 * used as an index: 240 gives 10, the first of five lines, and 264 gives 11, the second. The seed
 * contains valley and turn, so chance and boss are the same whenever this turn is calculated.
 */
function chatLineAt(league: Realm, valley: Valley, turn: number): Message | undefined {
  const random = seededDice(`${league.world.seed} talk ${valley.id} ${turn}`);
  if (random.next() > TALK.chance) return undefined;
  const boss = random.pick(valley.bosses);
  const life = bossLifeOf(league, boss);
  const people = [...peopleIn(league, valley)].filter(([player]) => player.isBot);
  // Nobody fights a fallen boss, so bots that walk about speak of it. Otherwise only those who
  // fight it do.
  const near = people.filter(([, { state }]) => (life.fell ? state === 0 : state === boss.index));
  if (near.length === 0) return undefined;
  const lines = TOPICS[stateOf(boss, life, league.now())];
  const [bot] = random.pick(near);
  // In order, so that none is repeated at once.
  const content = lines[(turn / TALK.every) % lines.length].replace("%s", boss.name);
  return { ...newMessage(bot, ChatTypeI.SceneBoss), content, shareType: 9 };
}

/** From before the player entered. */
export function earlierChatLines(league: Realm, valley: Valley): Message[] {
  const now = league.now();
  const people = [...peopleIn(league, valley)].filter(([player]) => player.isBot);
  if (people.length === 0) return [];
  // Each boss gives at most one piece of news: its defeat, or its last waking while `fell` is 0.
  // It is dated two seconds after the event and left out until that moment has come.
  const news = valley.bosses.flatMap((boss) => {
    const { born, fell } = bossLifeOf(league, boss);
    const at = Math.ceil(fell || born) + 2 * SECOND_MS;
    return at > now ? [] : [{ at, content: fell ? `${boss.name}倒了，收工喝茶。` : `${boss.name}醒了。` }];
  });
  // Both time and line follow from the turn's number, so a line keeps its time whenever somebody
  // enters. At 1000 seconds the turn is 41: the latest line is from second 984 and is number 41 %
  // 5 = 1, the one before is from 960 with number 0.
  const turn = Math.floor(now / (TALK.every * SECOND_MS));
  const talk = SAYINGS.map((_, i) => ({
    at: (turn - i) * TALK.every * SECOND_MS,
    content: SAYINGS[(turn - i) % SAYINGS.length],
  }));
  return [...news, ...talk]
    .sort((one, other) => one.at - other.at)
    .slice(-EARLIER_CHAT_LINES)
    .map(({ at, content }, i) => {
      // The time and the place in the list choose the speaker. For second 984, place 5 and 12 bots
      // this is (984 + 35) % 12 = 11.
      const [bot] = people[(Math.floor(at / SECOND_MS) + 7 * i) % people.length];
      return { ...newMessage(bot, ChatTypeI.SceneBoss), content, shareType: 9, receiveMs: at };
    });
}

/**
 * Valleys without visitors are skipped, so their stored people grow old, which is why
 * `visiblePeople` has `wasEmpty`. The intervals are read from the clock, not from a counter: HP go
 * out in seconds divisible by 3, and a bot may speak in those divisible by 24.
 */
export function valleyTick(league: Realm) {
  const second = Math.floor(league.now() / SECOND_MS);
  for (const valley of valleys) {
    const all = visitors(league, valley);
    if (all.length === 0) continue;
    for (const boss of valley.bosses) updateBossFight(league, boss);
    sendPeopleChanges(league, valley);
    if (second % HP_UPDATE_SECONDS === 0)
      sendToPlayers(connectedOf(all), "SceneBoss_SyncAllBossHp", { hps: hpsIn(league, valley) });
    const message = second % TALK.every === 0 && chatLineAt(league, valley, second);
    if (message) deliver(all, message);
  }
  scheduleTick(league);
}

/**
 * Each tick sets the next one, and the chain ends when the last visitor has gone. After that, it
 * takes another call from outside to start it again.
 */
export function scheduleTick(league: Realm) {
  if (visitors(league).length > 0) setAlarm(league, TICK_ALARM, league.now() + SECOND_MS, { late: true });
}
