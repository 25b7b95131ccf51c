/*
 * Moves one shared spark to each touch passed to `play`, starts its animation there and plays a
 * click sound.
 */
import type { Touch } from "#engine";
import type { UIRoot } from "#uikit";
import { UISoundType } from "../Consts/UISoundType";
import { SpineObj } from "../Extends/SpineObj";
import { SoundManager, varyingForce } from "../Manager/SoundManager";

const SPARK = "Spine/UI/jiemian_dianji";
const IN_FRONT_OF_ALL = 2_000_000;

export class TouchEffect {
  private readonly spark = new SpineObj();
  private taps = 0;

  constructor(private readonly root: UIRoot) {
    this.spark.order = IN_FRONT_OF_ALL;
    root.node.addChild(this.spark);
  }

  play({ x, y }: Touch) {
    if (!this.spark.getSpinePath()) this.spark.creater(SPARK);
    // The spark is a child of this node, so it needs local coordinates.
    this.spark.position = this.root.node.globalToLocal({ x, y });
    this.spark.setAnimation(0, "animation", false);
    // Passes the count before the increment: 0, then 1, 2.
    SoundManager.playUISound(UISoundType.UI_click, undefined, { force: varyingForce(this.taps++) });
  }
}
