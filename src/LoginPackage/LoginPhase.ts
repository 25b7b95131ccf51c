/** The steps into the game. Each presumes the one before. */
export enum LoginPhase {
  /** The login screen waits for the player. */
  Login,
  /** The player wants in. */
  EnterRequested,
  /** The game server has sent all that the game needs to know of its player. */
  PlayerDataLoaded,
  /** So have come all tables and pictures. */
  AllLoaded,
  /** The game has them, and builds its main screen behind the progress screen. */
  BuildingMainScreen,
  /** The login's screens have gone. */
  InGame,
}
