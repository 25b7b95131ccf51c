import { Picture } from "#engine";
import { Dispatcher } from "../FMVC/Dispatcher";

declare global {
  interface EventNames {
    Frame_Texture_error: [path: string];
  }
}

/** Forwards events of the engine to the game's event bus. */
export class EngineExtends {
  static addExtend() {
    Picture.onLost = (path) => Dispatcher.dispatchEvent("Frame_Texture_error", path);
  }
}
