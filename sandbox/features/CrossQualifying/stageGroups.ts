/** The groups in which players fight a stage of the cross-server contest. */
import { type Player, storedState } from "#rules";
import { contestGroups, createGroup } from "../Arena/contestGroups";

/** Maximum number of real players in a group of the cross-server contest. The others are bots. */
const MAX_REAL_PLAYERS = 10;

/** A player's state in the cross-server contest, kept from stage to stage. */
export const contestState = storedState("CrossQualifying.career", () => ({
  /** The player's rank tier in the cross-server contest; 0 until they have signed up for the first time. */
  dan: 0,
  lastDan: 0,
  /** The contest's stage that the player has signed up for, and their group in it; 0 and "" if there is none. */
  stage: 0,
  room: "",
  challenges: 0,
  /** Number of consecutive stages of the cross-server contest in which the player challenged nobody. */
  missed: 0,
  /**
   * The player's score and place in the last finished stage for which they had signed up, in the cross-server contest.
   */
  score: 0,
  rank: 0,
}));

export const stageGroups = contestGroups("CrossQualifying");

/** Returns the player's group in the cross-server contest. The group is created when its first member needs it. */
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
