/*
 * Builds the music rows that pair "quiet" with `MineView`.
 */
import { musicRows } from "../../Shared/musicRows";

export default musicRows("quiet", "MineView");
