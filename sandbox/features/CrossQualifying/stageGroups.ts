import { type Player, storedState } from "#rules";
import { contestGroups, createGroup } from "../Arena/contestGroups";

/** Per group. The others are bots. */
const MAX_REAL_PLAYERS = 10;

export const contestState = storedState("CrossQualifying.career", () => ({
  /** Rank tier; 0 until the player has signed up for the first time. */
  dan: 0,
  lastDan: 0,
  /** The stage that the player has signed up for, and their group in it; 0 and "" if there is none. */
  stage: 0,
  room: "",
  challenges: 0,
  /** Consecutive stages in which the player challenged nobody. */
  missed: 0,
  /** In the last finished stage for which the player had signed up. */
  score: 0,
  rank: 0,
}));

export const stageGroups = contestGroups("CrossQualifying");

export function stageGroupOf(player: Player) {
  const { league } = player.world;
  return stageGroups(league, contestState(player).room || createGroupFor(player));
}

function createGroupFor(player: Player) {
  const { league } = player.world;
  const { stage, dan } = contestState(player);
  const isWaiting = (other: Player) => {
    if (other.isBot || other === player) return false;
    const theirs = contestState(other);
    return theirs.stage === stage && theirs.dan === dan && !theirs.room;
  };
  const members = [player, ...league.players.filter(isWaiting).slice(0, MAX_REAL_PLAYERS - 1)];
  const id = `${stage}-${player.id}`;
  for (const member of members) contestState(member).room = id;
  Object.assign(stageGroups(league, id), createGroup(dan, members));
  return id;
}
