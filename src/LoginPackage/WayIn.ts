/** The steps into the game. Each presumes the one before. */
export enum WayIn {
  /** The login screen waits for the player. */
  Login,
  /** The player wants in. */
  Asked,
  /** The game server has sent all that the game needs to know of its player. */
  PlayerThere,
  /** So have come all tables and pictures. */
  AllThere,
  /** The game has them, and builds its main screen behind the progress screen. */
  World,
  /** The login's screens have gone. */
  Game,
}
