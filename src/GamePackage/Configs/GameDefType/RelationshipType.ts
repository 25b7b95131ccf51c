/** The numbers are also bit positions in a player's `flag`. Hearts are a daily gift between friends. */
export enum RelationshipType {
  /** Requests that the player has sent. */
  ApplyFriend = 1,
  BeAppliedFriend = 2,
  Friend = 3,
  /** Everybody with whom the player has a private chat, however old. */
  Contact = 4,
  BlackList = 5,
  BeBlackList = 6,
  SendHeart = 7,
  ReceiveHeart = 8,
  GotHeart = 9,
}
