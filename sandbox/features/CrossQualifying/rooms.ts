/** The room of a player who has signed up for a stage. */
import { memory, type Player } from "#rules";
import { roomFor, roomsOf } from "../Arena/rooms";

/** The others of a room are fellows. */
const MOST_REAL = 10;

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

export const rooms = roomsOf("CrossQualifying");

/** The first of its members to look founds it. */
export function roomOf(player: Player) {
  const { league } = player.world;
  return rooms(league, career(player).room || found(player));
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
  Object.assign(rooms(league, id), roomFor(dan, members));
  return id;
}
