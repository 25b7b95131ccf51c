/** The room of a player who has signed up for a stage. */
import { memory, type Player } from "#rules";
import { contestGroups, createGroup } from "../Arena/contestGroups";

/** The others of a room are fellows. */
const MOST_REAL = 10;

/** Where a player stands from stage to stage. */
export const contestState = memory("CrossQualifying.career", () => ({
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

export const stageGroups = contestGroups("CrossQualifying");

/** The first of its members to look founds it. */
export function stageGroupOf(player: Player) {
  const { league } = player.world;
  return stageGroups(league, contestState(player).room || found(player));
}

function found(player: Player) {
  const { league } = player.world;
  const { stage, dan } = contestState(player);
  const isWaiting = (other: Player) => {
    if (other.isBot || other === player) return false;
    const theirs = contestState(other);
    return theirs.stage === stage && theirs.dan === dan && !theirs.room;
  };
  const members = [player, ...league.players.filter(isWaiting).slice(0, MOST_REAL - 1)];
  const id = `${stage}-${player.id}`;
  for (const member of members) contestState(member).room = id;
  Object.assign(stageGroups(league, id), createGroup(dan, members));
  return id;
}
