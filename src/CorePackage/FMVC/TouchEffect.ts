import { UISoundType } from "../Consts/UISoundType";
import { SoundManager } from "../Manager/SoundManager";

/** A click wherever a finger comes down. */
export class TouchEffect {
  play() {
    SoundManager.playUISound(UISoundType.UI_click);
  }
}
