/*
 * Exports the rows that `musicRows` makes for "home" and "MainUIView".
 */
import { musicRows } from "../../Shared/musicRows";

export default musicRows("home", "MainUIView");
