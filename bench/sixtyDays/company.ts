/** What a player does with friends, and with whoever comes along. */
import { measure, RelationshipType, SECOND } from "#rules";
import { COPY_LEVELS, stepAt } from "../../sandbox/balance";
import { FULL_DEFENCE, GATE, gateChapter } from "../../sandbox/features/TeamCopy/gate";
import type { Steward } from "./Steward";

const GATE_HELD = 40 * SECOND;

/** Holds the gate with two fellows while there are tickets, at the last level that is due. */
export function holdGate(me: Steward) {
  const { player } = me;
  const level = () =>
    Math.min(measure(player, "CopyLevel", GATE) + 1, stepAt(gateChapter, COPY_LEVELS, me.chapter));
  const hold = () => {
    me.tries("Team_Create", { copyType: GATE, level: level() });
    me.tries("Team_AddRobot", {});
    if (!me.tries("Team_StartFight", {})) return false;
    me.world.skip(GATE_HELD);
    return me.tries("Team_EndFight", { result: true, dValue: FULL_DEFENCE });
  };
  while (hold());
  me.tries("Team_Leave", {});
}

/** Accepts everybody who applies, and exchanges the day's hearts. */
export function greetFriends(me: Steward) {
  const { BeAppliedFriend, GotHeart, SendHeart } = RelationshipType;
  const { playerData = [] } = me.tries("Relationship_ReqList", { shipType: BeAppliedFriend }) ?? {};
  for (const { playerId } of playerData)
    me.tries("Relationship_AddOrDelete", { shipType: BeAppliedFriend, playerId, add: true });
  for (const shipType of [SendHeart, GotHeart]) me.tries("Relationship_OneKeySendGotHeart", { shipType });
}
