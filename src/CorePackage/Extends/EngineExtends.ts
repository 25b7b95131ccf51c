/*
 * Forwards the engine's report of a lost picture, with its path, as the event
 * `Frame_Texture_error`.
 */
import { Picture } from "#engine";
import { Dispatcher } from "../FMVC/Dispatcher";

declare global {
  interface EventNames {
    Frame_Texture_error: [path: string];
  }
}

export class EngineExtends {
  static addExtend() {
    Picture.onLost = (path) => Dispatcher.dispatchEvent("Frame_Texture_error", path);
  }
}
