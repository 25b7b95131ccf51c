/**
 * Kinds of relationships with other players. Their numbers are also bit positions in a player's `flag`. The last three
 * are about hearts, a daily gift between friends.
 */
export enum RelationshipType {
  /** Friend requests that the player has sent. */
  ApplyFriend = 1,
  /** Friend requests that the player has received. */
  BeAppliedFriend = 2,
  Friend = 3,
  /** Players with whom the player has recently chatted in private. */
  Contact = 4,
  BlackList = 5,
  BeBlackList = 6,
  SendHeart = 7,
  ReceiveHeart = 8,
  GotHeart = 9,
}
