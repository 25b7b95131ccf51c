/*
 * Gives the fight view of the run the "fight" music.
 */
import { musicRows } from "../../Shared/musicOfScreens";

export default musicRows("fight", "RunChampionshipFightView");
