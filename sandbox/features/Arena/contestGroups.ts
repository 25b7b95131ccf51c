/** The rooms of contests in which players of one dan meet, whatever their servers, among fellows of like strength. */
import { keyedMemory, type Player, power, type Realm, repeatableDice } from "#rules";
import { eloGain } from "../Battle/contestDuels";
import { GROUP_SIZE } from "./dans";

const FIRST_SCORE = 1000;
/** How far the fellows' scores lie apart: by strength, by their form, and the part of it that shows from the start. */
const BOT_SCORES = { spread: 150, form: 30, head: 0.25 };

/** The time for which a room stands, by its number, and how much of it is over: from 0 to 1. */
export interface GroupPeriod {
  number: number;
  progress: number;
}

/** The fellows stand from the weakest up; `won` has what each has won from others and lost to them. */
const newRoom = () => ({
  dan: 1,
  members: [] as number[],
  fellows: [] as number[],
  won: {} as Record<number, number>,
});
export type ContestGroup = ReturnType<typeof newRoom>;

export const contestGroups = (contest: string) => keyedMemory(`${contest}.room`, newRoom);

/** A room for these players, with fellows around the first of them. */
export const createGroup = (dan: number, [first, ...others]: readonly Player[]): ContestGroup => ({
  ...newRoom(),
  dan,
  members: [first, ...others].map(({ id }) => id),
  fellows: botsNear(first, GROUP_SIZE - 1 - others.length),
});

/** What somebody may look at who has no room: fellows among themselves. */
export const previewGroup = (player: Player, dan: number): ContestGroup => ({
  ...newRoom(),
  dan,
  fellows: botsNear(player, GROUP_SIZE),
});

/** Those who lead a contest while no real player takes part. */
export const topBotsGroup = ({ players }: Realm, dan: number): ContestGroup => {
  const bots = players.filter(({ isBot }) => isBot).slice(-GROUP_SIZE);
  return { ...newRoom(), dan, fellows: bots.map(({ id }) => id) };
};

export const isInGroup = ({ members, fellows: bots }: ContestGroup, playerId: number) =>
  members.includes(playerId) || bots.includes(playerId);

/** Those around the player in strength, from the weakest up. */
function botsNear(player: Player, count: number) {
  const bots = player.world.league.players.filter(({ isBot }) => isBot);
  // They stand by strength, so that a few need to grow for the question.
  const own = power(player);
  let [weaker, stronger] = [0, bots.length];
  while (weaker < stronger) {
    const middle = (weaker + stronger) >> 1;
    if (power(bots[middle]) < own) weaker = middle + 1;
    else stronger = middle;
  }
  const from = Math.min(bots.length - count, Math.max(0, weaker - Math.floor(count / 2)));
  return bots.slice(from, from + count).map(({ id }) => id);
}

/** Fellows don't fight each other: their scores follow from their strength, and open up as time goes on. */
function botScore(bot: Player, lead: number, { number, progress }: GroupPeriod) {
  const { spread, form, head } = BOT_SCORES;
  const mood = repeatableDice(bot, `room ${number}`).int(-form, form);
  return FIRST_SCORE + Math.round((lead * spread + mood) * (head + (1 - head) * progress));
}

/** The best first. */
export function groupRanking(
  league: Realm,
  { members, fellows: bots, won }: ContestGroup,
  term: GroupPeriod,
) {
  const playerOf = (id: number) => league.world.player(id) ?? [];
  const real = members.flatMap(playerOf).map((player) => ({ player, score: FIRST_SCORE }));
  const others = bots.flatMap(playerOf).map((player, place) => {
    const lead = (2 * place) / (bots.length - 1) - 1;
    return { player, score: botScore(player, lead, term) };
  });
  return [...real, ...others]
    .map(({ player, score }) => ({ player, score: score + (won[player.id] ?? 0) }))
    .sort((a, b) => b.score - a.score)
    .map((standing, place) => ({ ...standing, rank: place + 1 }));
}

/** A duel may outlast its room: nobody gains anything by it then. */
export const UNCHANGED_SCORES = { points: 0, own: undefined, theirs: undefined };

/** What one gains, the other loses. Answers the challenger's part, and what both have come to. */
export function applyDuelScores(
  room: ContestGroup,
  challenger: Player,
  other: Player,
  hasWon: boolean,
  term: GroupPeriod,
) {
  const standings = groupRanking(challenger.world.league, room, term);
  const [own, theirs] = [challenger, other].map(
    (player) => standings.find((standing) => standing.player === player)?.score ?? FIRST_SCORE,
  );
  const points = hasWon ? eloGain(own - theirs) : -eloGain(theirs - own);
  room.won[challenger.id] = (room.won[challenger.id] ?? 0) + points;
  room.won[other.id] = (room.won[other.id] ?? 0) - points;
  return { points, own: own + points, theirs: theirs - points };
}
