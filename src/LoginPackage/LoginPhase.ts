/** In order. */
export enum LoginPhase {
  Login,
  EnterRequested,
  PlayerDataLoaded,
  /** The player's data, all tables, and the UI packages that the game starts with. */
  AllLoaded,
  /** Behind the progress screen. */
  BuildingMainScreen,
  /** The login's screens are closed, or an error has interrupted `BuildingMainScreen`. */
  InGame,
}
