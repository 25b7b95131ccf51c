/** The chat's channels, each a bit. */
export enum ChatTypeI {
  NotUse = 0,
  /** All servers. */
  World = 1,
  Guild = 2,
  PrivateChat = 4,
  /** The player's own server. */
  world2 = 8,
  /** News, where nobody writes. */
  System = 16,
  /** Those on the same map of a shared boss. */
  SceneBoss = 32,
}
