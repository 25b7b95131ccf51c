import { NickNameLib } from "../../../src/GamePackage/Configs/NickNameLib";
import {
  BOTS_PER_REALM,
  bestBotChapter,
  botChapterAtPlace,
  LEAGUE_START,
  levelAt,
  matchedBotChapter,
} from "../../balance";
import type { PlayerRecord } from "../Store";
import { measure } from "./counters";
import { type Dice, seededDice } from "./dice";
import { AppearanceType, SexType } from "./enums";
import { memory, realmMemory } from "./memory";
import type { Player, Realm } from "./Player";
import { fastForwardTo, initializeOnce, startingChapter } from "./playerSetup";
import { MINUTE_MS } from "./time";

/** Chapters by which the keenest fellow passes the realm's best player overnight. */
const LEAD = 3;

/** The built-in heads. */
const HEADS = { [SexType.Male]: "0", [SexType.Female]: "-1" };

/** The furthest that a real player had come by play when one of their days began. */
const rivalry = realmMemory("core.rivals", () => ({ chapter: 0 }));
/** What an older version went by: there ready-made players took all fellows along. */
const OLD_RIVALRY = "core.rivalry";
const growth = memory("core.fellow", () => ({ chapter: 0 }));

/** The computer's players of a new realm, from the idlest to the keenest. `idAt` numbers those of a home server. */
export function createBots(
  { serverId, homes, createdAt }: { serverId: number; homes: readonly number[]; createdAt: number },
  seed: string,
  idAt: (homeId: number, place: number) => number,
): PlayerRecord[] {
  const names = new Set<string>();
  return Array.from({ length: BOTS_PER_REALM }, (_, place) => {
    const homeId = homes[place % homes.length];
    const id = idAt(homeId, place);
    const luck = seededDice(`${seed} ${id} name`);
    let name: string;
    do name = randomPlayerName(sexOf(place + 1), luck);
    while (names.has(name));
    names.add(name);
    return {
      id,
      account: "",
      serverId,
      homeId,
      name,
      createdAt,
      lastLogin: createdAt,
      features: {},
    };
  });
}

/** From 1, the idlest. */
export const botPlace = ({ id, realm }: Player) => realm.record.fellows.findIndex((bot) => bot.id === id) + 1;

/** A player who has outrun the fellows finds them close again; not one who was born there, or all others would lose them. */
export function letBotsCatchUp(player: Player) {
  const chapter = measure(player, "ChapterPass");
  if (player.isBot || chapter <= startingChapter(player)) return;
  if (chapter > rivalry(player).chapter) rivalry(player).chapter = chapter;
}

/** Once, in a world that is older than this way of counting. */
export function recountRivals({ record, players }: Realm) {
  if (!(OLD_RIVALRY in record.features)) return;
  delete record.features[OLD_RIVALRY];
  players.forEach(letBotsCatchUp);
}

/** The chapter that a fellow has won by now. It can be asked without making them grow first. */
export const chapterOfBot = (bot: Player) => chapterOfBotAt(bot, bot.now());

export const chapterOfBotAt = (bot: Player, time: number) =>
  botChapterAtPlace(botPlace(bot), keenestAt(bot, time), bot.realm.isLeague ? LEAGUE_START : 0);

function keenestAt({ realm, world, record }: Player, time: number) {
  const rivals = realm.isLeague ? world.servers : [realm];
  const best = Math.max(0, ...rivals.map((one) => rivalry(one).chapter));
  return Math.max(bestBotChapter((time - record.createdAt) / MINUTE_MS), best + LEAD);
}

/** The chapter at whose strength a fellow meets this player in a contest: who was born beyond them all finds equals too. */
export function chapterOfBotAgainst(player: Player, bot: Player) {
  const own = measure(player, "ChapterPass");
  const isBeyond = own <= startingChapter(player) && own > keenestAt(bot, bot.now());
  return isBeyond ? matchedBotChapter(botPlace(bot), own) : chapterOfBot(bot);
}

/** Fellows grow when somebody looks at them: each feature's `prepare` takes them as far as the days have. */
export function growBot(bot: Player) {
  const chapter = chapterOfBot(bot);
  const { chapter: reached } = growth(bot);
  if (chapter === reached) return;
  bot.world.tryOrLog(bot, "growing", () => {
    if (chapter < reached) beginAnew(bot, reached);
    growth(bot).chapter = chapter;
    fastForwardTo(bot, chapter);
  });
}

/** Who has come further than the days allow begins anew. What lies between them and others stays: growth alone makes none of it. */
function beginAnew(bot: Player, reached: number) {
  const { features } = bot.record;
  const put = (key: string, value?: unknown) => {
    bot.world.touch(bot, features, key);
    if (value === undefined) delete features[key];
    else features[key] = value;
  };
  const before = Object.entries(features);
  for (const [key] of before) put(key);
  initializeOnce(bot);
  fastForwardTo(bot, reached);
  const grown = Object.keys(features);
  for (const key of grown) put(key);
  for (const [key, value] of before) if (!grown.includes(key)) put(key, value);
  initializeOnce(bot);
}

/** What the core knows of a fellow's face: their level, their sex, and the career that they follow. */
export function botShortProfile(bot: Player) {
  const level = levelAt(chapterOfBot(bot));
  // Neighbours on a board take different ways.
  let way = botPlace(bot);
  let [career] = bot.rows("t_Career");
  while (career.next.length > 0) {
    const next = bot.row("t_Career", career.next[way % career.next.length]);
    if (next.transferLv > level) break;
    way = Math.floor(way / career.next.length);
    career = next;
  }
  const { Career, Sex } = AppearanceType;
  const worn = (type: AppearanceType) => ({ [type]: { type, useId: career.id } });
  const sex = sexOf(botPlace(bot));
  return {
    level,
    sex,
    head: HEADS[sex],
    career: career.id,
    // Women have a body of their own in each career.
    useAppearance: { ...worn(Career), ...(sex === SexType.Female && worn(Sex)) },
  };
}

const sexOf = (place: number) => (place % 2 === 0 ? SexType.Female : SexType.Male);

/** Dice that throw the same whenever this fellow is asked about this matter. */
export const repeatableDice = ({ world, id }: Player, what: string) =>
  seededDice(`${world.seed} ${id} ${what}`);

/** Ids in the order in which a fellow likes them; a new one among them changes nothing about the others. */
export function sortByBotPreference(bot: Player, what: string, ids: readonly number[]) {
  const liking = new Map(ids.map((id) => [id, repeatableDice(bot, `${what} ${id}`).next()]));
  return ids.toSorted((a, b) => (liking.get(b) ?? 0) - (liking.get(a) ?? 0));
}

/** Most have a name of the rivers and lakes, some a nickname. */
export function randomPlayerName(sex: SexType, luck: Dice) {
  const { name, male, female, adjective, verb, noun } = NickNameLib;
  const proper = [name, sex === SexType.Male ? male : female];
  const parts = luck.pick([proper, proper, proper, [adjective, noun], [verb, noun]]);
  return parts.map((words) => luck.pick(words)).join("");
}
