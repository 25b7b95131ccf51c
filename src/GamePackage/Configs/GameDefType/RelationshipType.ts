/** The numbers are also bit positions in a player's `flag`. Hearts are a daily gift between friends. */
export enum RelationshipType {
  /** Requests that the player has sent. */
  ApplyFriend = 1,
  /** Requests that the player has received. */
  BeAppliedFriend = 2,
  Friend = 3,
  /** Recent private chats. */
  Contact = 4,
  BlackList = 5,
  BeBlackList = 6,
  SendHeart = 7,
  ReceiveHeart = 8,
  GotHeart = 9,
}
