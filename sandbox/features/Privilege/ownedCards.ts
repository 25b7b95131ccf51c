/*
 * Stores each player's cards by id and tells whether one is still valid. A missing or non-positive
 * `sec` means no end, expressed as infinity.
 */
import { type Player, SECOND_MS, storedState } from "#rules";

type Card = Records["PrivilegeCardRecord"];

const FOR_EVER = -1;

export const ownedCards = storedState("Privilege", () => ({ data: {} as Record<number, Card> }));

export const cardEnd = ({ sec = FOR_EVER }: Card) => (sec > 0 ? sec * SECOND_MS : Number.POSITIVE_INFINITY);

export function hasCard(player: Player, id: number) {
  const card: Card | undefined = ownedCards(player).data[id];
  return card !== undefined && cardEnd(card) > player.now();
}
