/** Phases of the way from the login screen into the game, in order. */
export enum LoginPhase {
  /** The player is at the login screen. */
  Login,
  /** The player has tapped "enter". */
  EnterRequested,
  /** The game server has sent all of the player's data. */
  PlayerDataLoaded,
  /** The player's data and all tables and pictures are loaded. */
  AllLoaded,
  /** The main screen is being built behind the progress screen. */
  BuildingMainScreen,
  /** The player is in the game, and the login's screens are closed. */
  InGame,
}
