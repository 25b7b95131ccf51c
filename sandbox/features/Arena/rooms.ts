/** The rooms of contests in which players of one dan meet, whatever their servers, among fellows of like strength. */
import { entries, type Player, power, type Realm, tasteOf } from "#rules";
import { stakeOf } from "../Battle/bouts";
import { ROOM } from "./dans";

const FIRST_SCORE = 1000;
/** How far the fellows' scores lie apart: by strength, by their form, and the part of it that shows from the start. */
const FELLOWS = { spread: 150, form: 30, head: 0.25 };

/** The time for which a room stands, by its number, and how much of it is over: from 0 to 1. */
export interface Term {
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
export type Room = ReturnType<typeof newRoom>;

export const roomsOf = (contest: string) => entries(`${contest}.room`, newRoom);

/** A room for these players, with fellows around the first of them. */
export const roomFor = (dan: number, [first, ...others]: readonly Player[]): Room => ({
  ...newRoom(),
  dan,
  members: [first, ...others].map(({ id }) => id),
  fellows: fellowsNear(first, ROOM - 1 - others.length),
});

/** What somebody may look at who has no room: fellows among themselves. */
export const roomToLookAt = (player: Player, dan: number): Room => ({
  ...newRoom(),
  dan,
  fellows: fellowsNear(player, ROOM),
});

/** Those who lead a contest while no real player takes part. */
export const leaders = ({ players }: Realm, dan: number): Room => {
  const fellows = players.filter(({ isFellow }) => isFellow).slice(-ROOM);
  return { ...newRoom(), dan, fellows: fellows.map(({ id }) => id) };
};

export const isIn = ({ members, fellows }: Room, playerId: number) =>
  members.includes(playerId) || fellows.includes(playerId);

/** Those around the player in strength, from the weakest up. */
function fellowsNear(player: Player, count: number) {
  const fellows = player.world.league.players.filter(({ isFellow }) => isFellow);
  // They stand by strength, so that a few need to grow for the question.
  const own = power(player);
  let [weaker, stronger] = [0, fellows.length];
  while (weaker < stronger) {
    const middle = (weaker + stronger) >> 1;
    if (power(fellows[middle]) < own) weaker = middle + 1;
    else stronger = middle;
  }
  const from = Math.min(fellows.length - count, Math.max(0, weaker - Math.floor(count / 2)));
  return fellows.slice(from, from + count).map(({ id }) => id);
}

/** Fellows don't fight each other: their scores follow from their strength, and open up as time goes on. */
function fellowScore(fellow: Player, lead: number, { number, progress }: Term) {
  const { spread, form, head } = FELLOWS;
  const mood = tasteOf(fellow, `room ${number}`).int(-form, form);
  return FIRST_SCORE + Math.round((lead * spread + mood) * (head + (1 - head) * progress));
}

/** The best first. */
export function standingsOf(league: Realm, { members, fellows, won }: Room, term: Term) {
  const playerOf = (id: number) => league.world.player(id) ?? [];
  const real = members.flatMap(playerOf).map((player) => ({ player, score: FIRST_SCORE }));
  const others = fellows.flatMap(playerOf).map((player, place) => {
    const lead = (2 * place) / (fellows.length - 1) - 1;
    return { player, score: fellowScore(player, lead, term) };
  });
  return [...real, ...others]
    .map(({ player, score }) => ({ player, score: score + (won[player.id] ?? 0) }))
    .sort((a, b) => b.score - a.score)
    .map((standing, place) => ({ ...standing, rank: place + 1 }));
}

/** A duel may outlast its room: nobody gains anything by it then. */
export const UNMOVED = { points: 0, own: undefined, theirs: undefined };

/** What one gains, the other loses. Answers the challenger's part, and what both have come to. */
export function moveScores(room: Room, challenger: Player, other: Player, hasWon: boolean, term: Term) {
  const standings = standingsOf(challenger.world.league, room, term);
  const [own, theirs] = [challenger, other].map(
    (player) => standings.find((standing) => standing.player === player)?.score ?? FIRST_SCORE,
  );
  const points = hasWon ? stakeOf(own - theirs) : -stakeOf(theirs - own);
  room.won[challenger.id] = (room.won[challenger.id] ?? 0) + points;
  room.won[other.id] = (room.won[other.id] ?? 0) - points;
  return { points, own: own + points, theirs: theirs - points };
}
