/**
 * Groups for the cross-server arenas. Their players have the same rank tier (dan). A new group is filled up with bots
 * of similar strength.
 */
import {
  AppearanceType,
  type Player,
  power,
  type Realm,
  repeatableDice,
  shortProfileOf,
  stateById,
} from "#rules";
import { eloGain } from "../Battle/contestDuels";
import { GROUP_SIZE } from "./rankTiers";

const FIRST_SCORE = 1000;
/**
 * In points. At the end of the period the bots' scores differ from the average by up to `spread`, depending on the
 * bot's strength, and by up to `form` at random, which is too little to change their order. At the beginning the
 * differences are only `head` times as large.
 */
const BOT_SCORES = { spread: 150, form: 7, head: 0.25 };

/** `progress`: from 0 to 1. */
export interface GroupPeriod {
  number: number;
  progress: number;
}

/**
 * `fellows`: ids of the bots from weakest to strongest, apart from the changes by `varyClothes`. `members`: ids of the
 * real players. `won`: points won minus points lost, by player id.
 */
const emptyGroup = () => ({
  dan: 1,
  members: [] as number[],
  fellows: [] as number[],
  won: {} as Record<number, number>,
});
export type ContestGroup = ReturnType<typeof emptyGroup>;

export const contestGroups = (contest: string) => stateById(`${contest}.room`, emptyGroup, String);

export const createGroup = (dan: number, [first, ...others]: readonly Player[]): ContestGroup => ({
  ...emptyGroup(),
  dan,
  members: [first, ...others].map(({ id }) => id),
  fellows: botsNear(first, GROUP_SIZE - 1 - others.length),
});

/** Shown to players who aren't taking part in a running contest stage. */
export const previewGroup = (player: Player, dan: number): ContestGroup => ({
  ...emptyGroup(),
  dan,
  fellows: botsNear(player, GROUP_SIZE),
});

/** Shown as the best players until the first contest stage with real players is over. */
export const topBotsGroup = ({ players }: Realm, dan: number): ContestGroup => {
  const bots = players.filter(({ isBot }) => isBot).slice(-GROUP_SIZE);
  return { ...emptyGroup(), dan, fellows: varyClothes(bots) };
};

export const isInGroup = ({ members, fellows: bots }: ContestGroup, playerId: number) =>
  members.includes(playerId) || bots.includes(playerId);

/** If possible, half of them are weaker than the player, half stronger. */
function botsNear(player: Player, count: number) {
  const bots = player.world.league.players.filter(({ isBot }) => isBot);
  // The bots are sorted by strength, which takes time to calculate.
  const own = power(player);
  let [weaker, stronger] = [0, bots.length];
  while (weaker < stronger) {
    const middle = (weaker + stronger) >> 1;
    if (power(bots[middle]) < own) weaker = middle + 1;
    else stronger = middle;
  }
  const from = Math.min(bots.length - count, Math.max(0, weaker - Math.floor(count / 2)));
  return varyClothes(bots.slice(from, from + count));
}

/**
 * Moves some of the bots, so that five in a row wear different clothes. If too many wear the same, these end up side by
 * side among the weakest.
 */
function varyClothes(bots: readonly Player[]) {
  const left = bots.map((bot) => ({ id: bot.id, clothes: clothesOf(bot) })).reverse();
  const sorted: typeof left = [];
  while (left.length > 0) {
    const repeated = left.map(({ clothes }) =>
      sorted.slice(-4).findLastIndex((neighbour) => neighbour.clothes === clothes),
    );
    sorted.push(...left.splice(repeated.indexOf(Math.min(...repeated)), 1));
  }
  return sorted.map(({ id }) => id).reverse();
}

function clothesOf(bot: Player) {
  const { career, useAppearance } = shortProfileOf(bot);
  const outfit = useAppearance?.[AppearanceType.Fashion]?.useId;
  return outfit ? `outfit ${outfit}` : `career ${career}`;
}

/** Bots don't fight each other, so their scores are computed. */
function botScore(bot: Player, lead: number, { number, progress }: GroupPeriod) {
  const { spread, form, head } = BOT_SCORES;
  const variation = repeatableDice(bot, `room ${number}`).int(-form, form);
  return FIRST_SCORE + Math.round((lead * spread + variation) * (head + (1 - head) * progress));
}

/**
 * Each real player who joins the group later replaces a bot. Those that nobody has fought go first, beginning with the
 * middle ones, whose scores are closest to that of a new player.
 */
function replacedBots({ members, fellows: bots, won }: ContestGroup) {
  const middle = (bots.length - 1) / 2;
  return bots
    .map((id, index) => ({ id, order: Math.abs(index - middle) + (id in won ? bots.length : 0) }))
    .sort((a, b) => a.order - b.order)
    .slice(0, Math.max(0, members.length + bots.length - GROUP_SIZE))
    .map(({ id }) => id);
}

export function groupRanking(league: Realm, group: ContestGroup, period: GroupPeriod) {
  const { members, fellows: bots, won } = group;
  const playerOf = (id: number) => league.world.player(id) ?? [];
  const real = members.flatMap(playerOf).map((player) => ({ player, score: FIRST_SCORE }));
  const others = bots.flatMap(playerOf).map((player, index) => {
    const lead = (2 * index) / (bots.length - 1) - 1;
    return { player, score: botScore(player, lead, period) };
  });
  const replaced = replacedBots(group);
  return [...real, ...others.filter(({ player }) => !replaced.includes(player.id))]
    .map(({ player, score }) => ({ player, score: score + (won[player.id] ?? 0) }))
    .sort((a, b) => b.score - a.score)
    .map((standing, index) => ({ ...standing, rank: index + 1 }));
}

/** For a duel that ends too late to count for its group. */
export const UNCHANGED_SCORES = { points: 0, own: undefined, theirs: undefined };

export function applyDuelScores(
  group: ContestGroup,
  challenger: Player,
  other: Player,
  hasWon: boolean,
  period: GroupPeriod,
) {
  const standings = groupRanking(challenger.world.league, group, period);
  const [own, theirs] = [challenger, other].map(
    (player) => standings.find((standing) => standing.player === player)?.score ?? FIRST_SCORE,
  );
  const points = hasWon ? eloGain(own - theirs) : -eloGain(theirs - own);
  group.won[challenger.id] = (group.won[challenger.id] ?? 0) + points;
  group.won[other.id] = (group.won[other.id] ?? 0) - points;
  return { points, own: own + points, theirs: theirs - points };
}
