/** The rooms of a stage, in which players of one dan meet, whatever their servers. */
import { entries, memory, type Player, power, tasteOf } from "#rules";
import { stakeOf } from "../Battle/bouts";
import { ROOM } from "./contest";
import { progressOf, type Stage } from "./stages";

const FIRST_SCORE = 1000;
/** How far the fellows' scores lie apart: by strength, by their form, and the part of it that shows from the start. */
const FELLOWS = { spread: 150, form: 30, head: 0.25 };
/** The others of a room are fellows. */
const MOST_REAL = 10;

type League = Player["realm"];

/** Where a player stands from stage to stage. */
export const career = memory("CrossQualifying.career", () => ({
  /** 0 until the player has signed up for the first time. */
  dan: 0,
  lastDan: 0,
  /** The number of the stage for which the player has signed up, and their room in it; 0 and "" for none. */
  stage: 0,
  room: "",
  challenges: 0,
  /** Stages in a row without a challenge. */
  missed: 0,
  /** How the last stage has ended for them. */
  score: 0,
  rank: 0,
}));

/** The fellows stand from the weakest up; `won` has what each has won from others and lost to them. */
const newRoom = () => ({
  ...{ dan: 1, members: [] as number[], fellows: [] as number[] },
  won: {} as Record<number, number>,
});
type Room = ReturnType<typeof newRoom>;

export const rooms = entries("CrossQualifying.room", newRoom);

/** The room of a player who has signed up. The first of its members to look founds it. */
export function roomOf(player: Player) {
  const { league } = player.world;
  const id = career(player).room || found(player);
  return rooms(league, id);
}

function found(player: Player) {
  const { league } = player.world;
  const { stage, dan } = career(player);
  const isWaiting = (other: Player) => {
    if (other.isFellow || other === player) return false;
    const theirs = career(other);
    return theirs.stage === stage && theirs.dan === dan && !theirs.room;
  };
  const members = [player, ...league.players.filter(isWaiting).slice(0, MOST_REAL - 1)];
  const id = `${stage}-${player.id}`;
  for (const member of members) career(member).room = id;
  Object.assign(rooms(league, id), {
    dan,
    members: members.map((member) => member.id),
    fellows: fellowsNear(player, ROOM - members.length),
  });
  return id;
}

export const isIn = ({ members, fellows }: Room, playerId: number) =>
  members.includes(playerId) || fellows.includes(playerId);

/** Those around the player in strength, from the weakest up. */
function fellowsNear(player: Player, count: number) {
  const fellows = player.world.league.players.filter(({ isFellow }) => isFellow);
  const weaker = fellows.filter((fellow) => power(fellow) < power(player)).length;
  const from = Math.min(fellows.length - count, Math.max(0, weaker - Math.floor(count / 2)));
  return fellows.slice(from, from + count).map(({ id }) => id);
}

/** What somebody may look at who has no room: fellows among themselves. */
export const roomToLookAt = (player: Player, dan: number): Room => ({
  ...newRoom(),
  ...{ dan, fellows: fellowsNear(player, ROOM) },
});

/** Those who lead the contest while no real player takes part. */
export const leaders = ({ players }: League, dan: number): Room => {
  const fellows = players.filter(({ isFellow }) => isFellow).slice(-ROOM);
  return { ...newRoom(), dan, fellows: fellows.map(({ id }) => id) };
};

/** Fellows don't fight each other: their scores follow from their strength, and open up as the stage goes on. */
function fellowScore(fellow: Player, lead: number, { number }: Stage, progress: number) {
  const { spread, form, head } = FELLOWS;
  const mood = tasteOf(fellow, `qualifying ${number}`).int(-form, form);
  return FIRST_SCORE + Math.round((lead * spread + mood) * (head + (1 - head) * progress));
}

/** The best first. */
export function standingsOf(league: League, { members, fellows, won }: Room, stage: Stage) {
  const progress = progressOf(stage, league.now());
  const playerOf = (id: number) => league.world.player(id) ?? [];
  const real = members.flatMap(playerOf).map((player) => ({ player, score: FIRST_SCORE }));
  const others = fellows.flatMap(playerOf).map((player, place) => {
    const lead = (2 * place) / (fellows.length - 1) - 1;
    return { player, score: fellowScore(player, lead, stage, progress) };
  });
  return [...real, ...others]
    .map(({ player, score }) => ({ player, score: score + (won[player.id] ?? 0) }))
    .sort((a, b) => b.score - a.score)
    .map((standing, place) => ({ ...standing, rank: place + 1 }));
}

/** What one gains, the other loses. Answers the challenger's part, and what both have come to. */
export function moveScores(room: Room, challenger: Player, other: Player, hasWon: boolean, stage: Stage) {
  const standings = standingsOf(challenger.world.league, room, stage);
  const [own, theirs] = [challenger, other].map(
    (player) => standings.find((standing) => standing.player === player)?.score ?? FIRST_SCORE,
  );
  const points = hasWon ? stakeOf(own - theirs) : -stakeOf(theirs - own);
  room.won[challenger.id] = (room.won[challenger.id] ?? 0) + points;
  room.won[other.id] = (room.won[other.id] ?? 0) - points;
  return { points, own: own + points, theirs: theirs - points };
}
