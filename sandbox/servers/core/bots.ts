import { NickNameLib } from "../../../src/GamePackage/Configs/NickNameLib";
import {
  BOTS_PER_REALM,
  bestBotChapter,
  botChapterAtPlace,
  LEAGUE_START,
  levelAt,
  matchedBotChapter,
} from "../../balance";
import type { PlayerRecord } from "../stateFormat";
import { measure } from "./counters";
import { type Dice, seededDice } from "./dice";
import { AppearanceType, SexType } from "./enums";
import { realmState, storedState } from "./featureState";
import type { Player, Realm } from "./Player";
import { fastForwardTo, initializeOnce, startingChapter } from "./playerSetup";
import { MINUTE_MS } from "./time";

/** Chapters by which the strongest bot overtakes the realm's best player overnight. */
const OVERNIGHT_LEAD = 3;

/** Ids of the built-in profile pictures. */
const HEADS = { [SexType.Male]: "0", [SexType.Female]: "-1" };

/**
 * The highest chapter that a real player has won by playing. Updated when a new day begins for a player; bots then
 * catch up.
 */
const bestPlayer = realmState("core.rivals", () => ({ chapter: 0 }));
/**
 * An older version stored the best player's chapter under this name. It also counted ready-made test players, so the
 * value is deleted and determined again.
 */
const OLD_BEST_PLAYER = "core.rivalry";
const botProgress = storedState("core.fellow", () => ({ chapter: 0 }));

/** From the weakest to the strongest. */
export function createBots(
  { serverId, homes, createdAt }: { serverId: number; homes: readonly number[]; createdAt: number },
  seed: string,
  idAt: (homeId: number, index: number) => number,
): PlayerRecord[] {
  const names = new Set<string>();
  return Array.from({ length: BOTS_PER_REALM }, (_, index) => {
    const homeId = homes[index % homes.length];
    const id = idAt(homeId, index);
    const random = seededDice(`${seed} ${id} name`);
    let name: string;
    do name = randomPlayerName(sexOf(index + 1), random);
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

/** Among the realm's bots: 1 is the weakest. */
export const botPlace = ({ id, realm }: Player) => realm.record.fellows.findIndex((bot) => bot.id === id) + 1;

/** A ready-made test player is ignored until they win a chapter themselves. */
export function letBotsCatchUp(player: Player) {
  const chapter = measure(player, "ChapterPass");
  if (player.isBot || chapter <= startingChapter(player)) return;
  if (chapter > bestPlayer(player).chapter) bestPlayer(player).chapter = chapter;
}

export function recalculateBestPlayer({ record, players }: Realm) {
  if (!(OLD_BEST_PLAYER in record.features)) return;
  delete record.features[OLD_BEST_PLAYER];
  players.forEach(letBotsCatchUp);
}

/** The bot's stored state needn't be updated first. */
export const chapterOfBot = (bot: Player) => chapterOfBotAt(bot, bot.now());

export const chapterOfBotAt = (bot: Player, time: number) =>
  botChapterAtPlace(botPlace(bot), strongestBotChapterAt(bot, time), bot.realm.isLeague ? LEAGUE_START : 0);

function strongestBotChapterAt({ realm, world, record }: Player, time: number) {
  const realms = realm.isLeague ? world.servers : [realm];
  const best = Math.max(0, ...realms.map((one) => bestPlayer(one).chapter));
  return Math.max(bestBotChapter((time - record.createdAt) / MINUTE_MS), best + OVERNIGHT_LEAD);
}

/** For duels. If a test player starts ahead of all bots, the bots count as about as strong as the player. */
export function chapterOfBotAgainst(player: Player, bot: Player) {
  const own = measure(player, "ChapterPass");
  const isAheadOfAllBots = own <= startingChapter(player) && own > strongestBotChapterAt(bot, bot.now());
  return isAheadOfAllBots ? matchedBotChapter(botPlace(bot), own) : chapterOfBot(bot);
}

/** Called before the bot's stored state is used. */
export function growBot(bot: Player) {
  const chapter = chapterOfBot(bot);
  const { chapter: reached } = botProgress(bot);
  if (chapter === reached) return;
  bot.world.tryOrLog(bot, "updating the bot", () => {
    if (chapter < reached) rebuildBot(bot, reached);
    botProgress(bot).chapter = chapter;
    fastForwardTo(bot, chapter);
  });
}

/**
 * For a bot that has come further than it should have by now, for example because the balance plan has changed. Data
 * that isn't created anew here is kept, such as its friends.
 */
function rebuildBot(bot: Player, reached: number) {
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
  const recreatedKeys = Object.keys(features);
  for (const key of recreatedKeys) put(key);
  for (const [key, value] of before) if (!recreatedKeys.includes(key)) put(key, value);
  initializeOnce(bot);
}

/** The part of the short profile that no feature provides. */
export function botShortProfile(bot: Player) {
  const level = levelAt(chapterOfBot(bot));
  // Bots next to each other on a leaderboard choose different careers.
  let careerSeed = botPlace(bot);
  let [career] = bot.rows("t_Career");
  while (career.next.length > 0) {
    const next = bot.row("t_Career", career.next[careerSeed % career.next.length]);
    if (next.transferLv > level) break;
    careerSeed = Math.floor(careerSeed / career.next.length);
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
    // Female characters have their own body for each career.
    useAppearance: { ...worn(Career), ...(sex === SexType.Female && worn(Sex)) },
  };
}

const sexOf = (place: number) => (place % 2 === 0 ? SexType.Female : SexType.Male);

export const repeatableDice = ({ world, id }: Player, what: string) =>
  seededDice(`${world.seed} ${id} ${what}`);

/** `ids`: such as those of mounts. Additional ones don't change the order of the others. */
export function sortByBotPreference(bot: Player, what: string, ids: readonly number[]) {
  const preferences = new Map(ids.map((id) => [id, repeatableDice(bot, `${what} ${id}`).next()]));
  return ids.toSorted((a, b) => (preferences.get(b) ?? 0) - (preferences.get(a) ?? 0));
}

export function randomPlayerName(sex: SexType, random: Dice): string {
  const { name: familyNames, male, female, adjective, verb, noun } = NickNameLib;
  const proper = [familyNames, sex === SexType.Male ? male : female];
  const parts = random.pick([proper, proper, proper, [adjective, noun], [verb, noun]]);
  const [first, second] = parts.map((words) => random.pick(words));
  return first.at(-1) === second[0] ? randomPlayerName(sex, random) : first + second;
}
