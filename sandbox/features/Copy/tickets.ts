import { grant, itemAmount, measure, ownedAmount, type Player, PrivilegeAddType, storedState } from "#rules";

type Copy = Tables["t_CopyConst"];

/** By dungeon: the player's daily allowance when tickets were last issued. */
const refills = storedState("Copy.refills", (): Record<number, number> => ({}));

const withTickets = (player: Player) => player.rows("t_CopyConst").filter(({ itemId }) => itemId);

/** Per day. The privilege cards' bonus for a dungeon has the dungeon's id in `PrivilegeAddType`. */
function allowance(player: Player, { id, ticket }: Copy) {
  const privilege = PrivilegeAddType[id] as keyof typeof PrivilegeAddType | undefined;
  return ticket + (privilege ? measure(player, privilege) : 0);
}

function issue(player: Player, copy: Copy, count: number) {
  refills(player)[copy.id] = allowance(player, copy);
  if (count > 0) grant(player, [itemAmount(copy.itemId, count)], "Copy_RefreshTicket");
}

export function refillTickets(player: Player) {
  for (const copy of withTickets(player))
    issue(player, copy, allowance(player, copy) - Number(ownedAmount(player, itemAmount(copy.itemId))));
}

/** Called after a privilege card was bought. */
export function issueAddedTickets(player: Player) {
  for (const copy of withTickets(player)) {
    const added = allowance(player, copy) - (refills(player)[copy.id] ?? copy.ticket);
    if (added > 0) issue(player, copy, added);
  }
}
