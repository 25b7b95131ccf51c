/*
 * Gives the den's window, `TunnelView`, the shared quiet music.
 */
import { musicRows } from "../../Shared/music";

export default musicRows("quiet", "TunnelView");
