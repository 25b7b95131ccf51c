/** Channels. */
export enum ChatTypeI {
  NotUse = 0,
  /** Players of all servers. */
  World = 1,
  Guild = 2,
  PrivateChat = 4,
  /** Players of the same server. */
  world2 = 8,
  /** Players can't write here. */
  System = 16,
  /** Players in the same boss valley. */
  SceneBoss = 32,
}
