/** The relationship lists. The last three are also bits of a friend's `flag`. */
export enum RelationshipType {
  /** Applications that the player sent. */
  ApplyFriend = 1,
  /** Applications that the player received. */
  BeAppliedFriend = 2,
  Friend = 3,
  /** Recent partners of private chats. */
  Contact = 4,
  BlackList = 5,
  BeBlackList = 6,
  SendHeart = 7,
  ReceiveHeart = 8,
  GotHeart = 9,
}
