/*
 * Plays the team dungeon with bots and handles friend requests and hearts. A dungeon fight goes
 * through creating a team, filling it, starting, letting time pass and reporting the result, and
 * it repeats until a step is refused.
 */
import { measure, RelationshipType, SECOND_MS } from "#rules";
import { COPY_LEVELS, stepAt } from "../../sandbox/balance";
import {
  FULL_DEFENCE,
  TEAM_DUNGEON,
  teamDungeonChapter,
} from "../../sandbox/features/TeamCopy/teamDungeonBalance";
import type { HeadlessPlayer } from "./HeadlessPlayer";

const FIGHT_MS = 40 * SECOND_MS;

/** With two bots while there are tickets, level by level up to the one that is planned for the player's chapter. */
export function playTeamDungeon(me: HeadlessPlayer) {
  const { player } = me;
  // Measured before each fight, so a win leads to the next level: with 3 cleared and 5 due it
  // gives 4, then 5, and stays at 5.
  const level = () =>
    Math.min(
      measure(player, "CopyLevel", TEAM_DUNGEON) + 1,
      stepAt(teamDungeonChapter, COPY_LEVELS, me.chapter),
    );
  const fight = () => {
    me.tryRequest("Team_Create", { copyType: TEAM_DUNGEON, level: level() });
    me.tryRequest("Team_AddRobot", {});
    if (!me.tryRequest("Team_StartFight", {})) return false;
    // The clock must move between start and end, so that the fight has a duration.
    me.world.skip(FIGHT_MS);
    return me.tryRequest("Team_EndFight", { result: true, dValue: FULL_DEFENCE });
  };
  while (fight());
  // The last attempt may have created a team without a fight.
  me.tryRequest("Team_Leave", {});
}

export function greetFriends(me: HeadlessPlayer) {
  const { BeAppliedFriend, GotHeart, SendHeart } = RelationshipType;
  // A refused request counts as no applicants.
  const { playerData = [] } = me.tryRequest("Relationship_ReqList", { shipType: BeAppliedFriend }) ?? {};
  for (const { playerId } of playerData)
    me.tryRequest("Relationship_AddOrDelete", { shipType: BeAppliedFriend, playerId, add: true });
  for (const shipType of [SendHeart, GotHeart])
    me.tryRequest("Relationship_OneKeySendGotHeart", { shipType });
}
