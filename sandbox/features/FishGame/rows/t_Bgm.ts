/*
 * Pairs the screen `FishGameView` with the music called "quiet".
 */
import { musicRows } from "../../Shared/musicOfScreens";

export default musicRows("quiet", "FishGameView");
