import { type Player, repeatableDice } from "#rules";
import { areFriends } from "../Friend/friendLists";
import { areInSameGuild } from "../Guild/guilds";
import { USUAL_FEE } from "./parkingBalance";
import { parkingState } from "./parkingState";

/** The owner's rules for guests. Undefined for players who have never set any. */
export function manageOf(owner: Player): Records["ParkingManageEntry"][] | undefined {
  if (!owner.isBot) return parkingState(owner).manage;
  const random = repeatableDice(owner, "Parking fee");
  const rule = { key: 2, value: 0 };
  return random.next() < 0.5 ? [rule] : [{ key: 1, value: random.int(2, 5) * 5 }, rule];
}

const isOfferedTo = (admission: number, guest: Player, owner: Player) =>
  (admission % 2 === 0 || areInSameGuild(guest, owner)) && (admission < 2 || areFriends(guest, owner));

/**
 * For this fee, in percent of the mount's income, the owner promises the guest not to rob the mount. Undefined if the
 * owner doesn't offer that to this guest.
 */
export function feeFor(guest: Player, owner: Player) {
  const manage = manageOf(owner);
  if (!manage) return USUAL_FEE;
  const ruleOf = (one: number) => manage.find(({ key }) => key === one)?.value;
  return isOfferedTo(ruleOf(2) ?? 0, guest, owner) ? ruleOf(1) : undefined;
}
