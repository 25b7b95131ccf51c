/** The cards that a player holds. */
import { memory, type Player, SECOND } from "#rules";

type Card = Records["PrivilegeCardRecord"];

const FOR_EVER = -1;

export const wallet = memory("Privilege", () => ({ data: {} as Record<number, Card> }));

/**
 * A missing `sec` becomes -1, and whatever isn't above zero gives infinity, so such a card passes
 * the check in `hasCard` at any time.
 */
export const endOf = ({ sec = FOR_EVER }: Card) => (sec > 0 ? sec * SECOND : Number.POSITIVE_INFINITY);

export function hasCard(player: Player, id: number) {
  const card: Card | undefined = wallet(player).data[id];
  return card !== undefined && endOf(card) > player.now();
}
