/*
 * Joins the mounts' portraits and the window's background, each under its file path.
 */
import type { SvgPicture } from "../../art/SvgPicture";
import { portraitsOf } from "../Companion/portraits";
import { mounts } from "./mountCatalogue";
import { paddock } from "./paddock";

export const files: Record<string, SvgPicture> = {
  ...portraitsOf(mounts),
  "UI/Mount/paddock.png": paddock,
};
