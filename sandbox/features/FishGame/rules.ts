/*
 * Runs fishing on the server: casting with bait, fighting for and receiving the fish, improving
 * the rod, and what follows from the catch, such as attributes, contest points and chat shares. A
 * cast goes through FishGame_StartFish, which pays the bait, rolls the fish and stores it, then
 * FishGame_QueryFishInfo, which hands it over or starts the fight, and after a fight through
 * FishGame_GetHighFish. They pass the fish on through `cast` in the shared fishing state, while
 * the client's reports only say success or failure. Both ways of winning end in giveFish, which
 * updates `best` and `latest`.
 */
import {
  dice,
  grant,
  increaseCounter,
  isStaleReport,
  itemAmount,
  ownedAmount,
  type Player,
  pay,
  refuse,
  requireOpen,
  resEntries,
  rules,
  storedState,
} from "#rules";
import { bestStarsAt, FISHING, opensAt, rodLevelAt } from "../../balance";
import { isRunning } from "../Activity/runningEvents";
import {
  bitesAt,
  chancesOf,
  type Fish,
  fishOf,
  isContestBait,
  rewardForKeeping,
  rollFish,
  rollItemInFish,
} from "./catches";
import { BAITS, waters } from "./fishKindsPlacesAndBaits";

/**
 * The fish on the hook. If it `fights`, the player must win it with the line tension gauge; `isHeld` means that the
 * gauge has started.
 */
interface Cast {
  /**
   * Rolled when the bait is paid, before the client reports anything, so a report can't influence
   * which fish it is.
   */
  fish: Fish;
  fights: boolean;
  isHeld: boolean;
}

/**
 * `best` holds one fish per kind, by its fishId. Kinds that weren't caught have no entry, so
 * readers must allow for undefined. `latest` also remembers a fish that was sold, so that it can
 * still be shared in the chat.
 */
const fishingState = storedState("FishGame", () => ({
  rod: 1,
  hasFished: false,
  best: {} as Record<number, Fish>,
  latest: undefined as Fish | undefined,
  cast: undefined as Cast | undefined,
}));

/** Undefined for a report from before the last login: it may be about an earlier cast. */
const castOf = (player: Player) => (isStaleReport(player) ? undefined : fishingState(player).cast);

const [SUCCESS, FAIL] = [1, 2];
const NOTHING = { id: 0, isQte: false };

function requireBait(player: Player, bait: number) {
  const { itemId1, itemId2 } = player.row("t_FishConst", 0);
  // Contest bait depends on the running event alone; any other bait must be one of the two in the
  // constants table.
  if (isContestBait(bait) ? !isRunning(player, "FishGameRank") : bait !== itemId1 && bait !== itemId2)
    refuse("FishGame_ErrorData");
}

/**
 * The client must get the push about the fish first: then it doesn't announce the player's new power until the fish's
 * window is closed.
 */
function giveFish(player: Player, fish: Fish) {
  const { best } = fishingState(player);
  const random = dice(player, "FishGame");
  // A fish must beat the old one: with a best `attVal` of 120, another 120 is sold and 121 is
  // kept. A kind without an entry counts as 0.
  const isKept = fish.attVal > (best[fish.fishId]?.attVal ?? 0);
  const [price] = player.row("t_Fish", fish.fishId)[fish.star].sellReward;
  // A kept fish brings a reward derived from its price instead of the price itself; a sold one
  // brings the price and whatever was rolled inside it.
  const exReward = isKept ? rewardForKeeping(price) : rollItemInFish(player, random);
  if (isKept) best[fish.fishId] = fish;
  fishingState(player).latest = fish;
  player.push("FishWiki_SyncNewFishData", { fish, exReward: resEntries(exReward) });
  grant(player, [...(isKept ? [] : [price]), ...exReward], "FishWiki_ObtainNewFish");
  // Only the fish of the contest are in this table. They score by their stars, whether kept or
  // sold.
  if (player.tables.t_FishIndex[fish.fishId])
    increaseCounter(player, "FishGameScore", player.row("t_FishPoint", fish.star).point);
}

/** Earned bonuses for complete sets of fish. */
const setsOf = (player: Player) =>
  waters.flatMap(({ group, fish }) => {
    const { best } = fishingState(player);
    // The weakest fish decides, and a missing one counts as 0 stars. Best catches of 3, 1 and 2
    // stars give 1, which earns the bonus for a complete set but not the one for the highest
    // stars.
    const lowest = Math.min(...fish.map(({ code }) => best[code]?.star ?? 0));
    return Object.values(player.row("t_FishWikiAtt", group)).filter(({ star }) => star <= lowest);
  });

/**
 * Tops up to `max` instead of adding to it: with a `max` of 20, a player with 5 gets 15, and one
 * with 30 gets nothing and loses nothing.
 */
function refill(player: Player, bait: number, max: number) {
  const missing = max - Number(ownedAmount(player, itemAmount(bait)));
  if (missing > 0) grant(player, [itemAmount(bait, missing)], "FishGame_DailyReward");
}

/** For the test panel. */
const chancesText = <Thing>(
  things: readonly Thing[],
  weightOf: (thing: Thing) => number,
  name: (thing: Thing) => string,
) => {
  const whole = things.reduce((sum, thing) => sum + weightOf(thing), 0);
  return things.map((thing) => `${name(thing)} ${((100 * weightOf(thing)) / whole).toFixed(2)}%`).join("\n");
};

export default rules({
  Login_PlayerDataEx: (player) => ({ fishWiki: { fishDatas: Object.values(fishingState(player).best) } }),
  Login_PlayerDataFinished(player) {
    const { rod: level, cast } = fishingState(player);
    // A fish that hasn't started to fight isn't reported here.
    const fighting = cast?.isHeld ? cast.fish.fishId : undefined;
    player.push("FishGame_SyncFishGameInfo", { info: { level, fighting } });
  },

  FishGame_StartFish(player, { id, code }) {
    requireOpen(player, "FishGame", "FishGame_FishGameNotOpen");
    const state = fishingState(player);
    // The place, the rod and the bait are checked before paying, so that a refused cast costs no
    // bait.
    const { unlockLevel } = player.tables.t_FishPlace[id] ?? refuse("FishGame_ErrorData");
    if (state.rod < unlockLevel) refuse("FishGame_PlaceNoUnlock");
    requireBait(player, code);
    pay(player, [itemAmount(code)], "FishGame_Fish");
    increaseCounter(player, "FishPlayGameCount");
    const random = dice(player, "FishGame");
    // The earlier cast ends even if this one turns out to be a false bite. Otherwise the next
    // query could still collect the old fish.
    state.cast = undefined;
    // The bait is already spent here. A player's very first cast can't fail this way, though the
    // dice are rolled for it too.
    if (random.happens(FISHING.falseBite) && state.hasFished) return { result: FAIL };
    state.hasFished = true;
    const fish = rollFish(player, random, id, code, state.rod);
    const { quality } = player.row("t_FishWeight", fish.fishId);
    // The chance is in ten-thousandths and grows with quality: 3000 for quality 2, so 30%, and the
    // full 10,000 for quality 7.
    const fights = random.happens(player.row("t_FishQTE", quality).chance);
    state.cast = { fish, fights, isHeld: false };
    return { result: SUCCESS };
  },

  /** Despite the name, this also gives the player a fish that doesn't fight. */
  FishGame_QueryFishInfo(player, { result }) {
    const cast = castOf(player);
    // Once the fight has started, only FishGame_GetHighFish may settle it.
    if (!cast || cast.isHeld) return refuse("FishGame_NoFishInfo");
    const id = cast.fish.fishId;
    if (result === SUCCESS && cast.fights) {
      cast.isHeld = true;
      return { id, isQte: true };
    }
    // Cleared before the fish is given, so that one cast can't yield two fish. A reported failure
    // forfeits the fish as well.
    fishingState(player).cast = undefined;
    if (result !== SUCCESS) return NOTHING;
    giveFish(player, cast.fish);
    return { id, isQte: false };
  },

  /** The server can't check whether the fish was really won, but the number of baits limits what can be won. */
  FishGame_GetHighFish(player, { result }) {
    const cast = castOf(player);
    if (!cast?.isHeld) return refuse("FishGame_NoFishInfo");
    const { fish } = cast;
    fishingState(player).cast = undefined;
    if (result !== SUCCESS) return { id: 0, isQte: true };
    giveFish(player, fish);
    return { id: fish.fishId, isQte: true };
  },

  FishGame_LevelUp(player) {
    requireOpen(player, "FishGame", "FishGame_FishGameNotOpen");
    const state = fishingState(player);
    // The row of the current level holds the price of the next one; at the highest level it is
    // empty.
    const price = player.row("t_FishLevel", state.rod).fishId;
    if (price.length === 0) refuse("FishGame_FishItemMaxLevel");
    pay(player, price, "FishGame_LevelUp");
    return { level: ++state.rod };
  },

  newDay(player) {
    const { worms, firstWorms, firstHoppers } = FISHING;
    const { hasFished } = fishingState(player);
    refill(player, BAITS.worm, hasFished ? worms : firstWorms);
    if (!hasFished) refill(player, BAITS.hopper, firstHoppers);
  },

  attributes(player) {
    const { rod, best } = fishingState(player);
    const caught = Object.values(best);
    // Without a single fish, even the rod's own bonus doesn't count.
    if (caught.length === 0) return [];
    return [
      ...player.row("t_FishLevel", rod).attribute,
      ...caught.map(({ fishId, star, attVal }) => ({
        id: player.row("t_Fish", fishId)[star].attMax[0],
        value: attVal,
      })),
      ...setsOf(player).flatMap(({ att }) => att),
    ];
  },

  fastForward(player, { chapter }) {
    if (chapter < opensAt.fishing) return;
    const state = fishingState(player);
    // From now on newDay refills the usual number of worms, and false bites can happen.
    state.hasFished = true;
    state.rod = rodLevelAt(chapter);
    // Both the water and the fish itself must be within reach of the rod.
    const inReach = waters
      .filter((water) => water.rod <= state.rod)
      .flatMap(({ fish }) => fish.filter(({ rod }) => rod <= state.rod));
    for (const { code, rod } of inReach) {
      // So that the fish aren't all equally good.
      const share = ((code * 7) % 10) / 10;
      const stars = bestStarsAt(chapter, rod, inReach.length);
      state.best[code] = fishOf(player, code, stars, share);
    }
  },

  /** The client's data only selects the fish, so that nobody can share an invented one. */
  chatShares: {
    ObtainFish(player, { exInfo }) {
      const { best, latest } = fishingState(player);
      // A field that is missing or unreadable becomes NaN, which matches no fish and so ends in a
      // refusal.
      const [id, weight] = ["fishId", "weight"].map((field) =>
        Number(exInfo?.[0]?.data?.match(`"${field}":(\\d+)`)?.[1]),
      );
      // The weight tells the latest catch from the best one of the same kind. If only the kind
      // matches, the best one is shared.
      const isLatest = latest?.fishId === id && latest.weight === weight;
      const fish = isLatest ? latest : (best[id] ?? refuse("Chat_DataError"));
      return { exInfo: [{ data: JSON.stringify(fish) }] };
    },
  },

  commands: {
    /** With 2 as `value1`: chances of the kinds of fish; with 3: chances of their stars. */
    FishGame(player, { value1, value2, value3, msg }) {
      const rod = value2 || fishingState(player).rod;
      const bait = value3 || BAITS.worm;
      if (value1 === 3)
        return chancesText(
          [...chancesOf(rod, bait).entries()],
          ([, chance]) => chance,
          ([i]) => `${i + 1}星`,
        );
      if (value1 === 2)
        return chancesText(
          bitesAt(player, Number(msg) || 1, bait, rod),
          ({ weight }) => weight,
          ({ name }) => name,
        );
      return undefined;
    },
  },
});
