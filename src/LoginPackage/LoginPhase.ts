/** In order, from the login screen into the game. */
export enum LoginPhase {
  Login,
  EnterRequested,
  PlayerDataLoaded,
  /** The player's data and all tables and pictures. */
  AllLoaded,
  /** Behind the progress screen. */
  BuildingMainScreen,
  /** The login's screens are closed. */
  InGame,
}
