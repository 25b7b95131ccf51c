/*
 * Ties the "fight" music to two of the tower's views.
 */
import { musicRows } from "../../Shared/musicOfScreens";

export default musicRows("fight", "PataFightView", "PataView");
