/** Chat channels, as bit flags. */
export enum ChatTypeI {
  NotUse = 0,
  /** Chat channel for players of all servers. */
  World = 1,
  Guild = 2,
  PrivateChat = 4,
  /** Chat channel for players of the same server. */
  world2 = 8,
  /** Chat channel for system messages; players can't write here. */
  System = 16,
  /** Chat channel for players on the same map of a shared boss. */
  SceneBoss = 32,
}
