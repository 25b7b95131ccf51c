/*
 * Hosts the letters and the gifts as tabs and animates the pigeon in its loft. A release goes
 * through the model, and the pigeon flies off once the server has replied; the arrival push brings
 * it back. Whether it is away is read from the model and not stored here.
 */
import type { SpineObj } from "#core";
import type { Point } from "#engine";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { MutiWindow } from "../../FMVC/Core/MutiWindow";
import { RollTips } from "../../UI/RollTips";
import { SpineUtil } from "../../Utils/SpineUtil";
import { TweenUtil } from "../../Utils/TweenUtil";

/** Where the pigeon waits in its loft, and where it is lost to sight. */
const HOME = { x: 300, y: -330 };
const SKY = { x: 540, y: -110 };
const SIZE = 0.8;

/** Where the pigeon is sent off and what it has brought is opened. */
export class PigeonView extends MutiWindow {
  declare ui: Screens["Pigeon/PigeonView"];
  private pigeon!: SpineObj;

  override init() {
    const { pigeon_letters, pigeon_gifts } = DynamicConfigData.Desc;
    this._packName = "Pigeon";
    this._compName = "PigeonView";
    // The `red` keys are the ones that `PigeonModel` updates, so each tab's dot follows its own
    // list.
    this._args.viewData = [
      { page: "PigeonLettersView", red: "V_PIGEON_LETTERS", btData: { title: pigeon_letters } },
      { page: "PigeonGiftsView", red: "V_PIGEON_GIFTS", btData: { title: pigeon_gifts } },
    ];
  }

  /** Paper covers it all. */
  override _initBg() {}

  override _initUI() {
    const { isAway } = ModelManager.PigeonModel;
    this._pageNode = this._frame.getChild("contentNode");
    this.pigeon = SpineUtil.createSpineObj(this.ui.loft, isAway ? SKY : HOME, "stand", "Spine/pet", "pigeon");
    this.pigeon.setScale(SIZE, SIZE);
    // If the window opens while the pigeon is away, it starts invisible at `SKY`, where its flight
    // home begins. Opacity counts to 255 here, but `fly` takes 0 to 1.
    this.pigeon.opacity = isAway ? 0 : 255;
    this.ui.btn_release.addClickListener(() => this.release());
  }

  private release() {
    const { pigeon_away, pigeon_released } = DynamicConfigData.Desc;
    if (ModelManager.PigeonModel.isAway) return RollTips.show(pigeon_away);
    ModelManager.PigeonModel.release(() => {
      RollTips.show(pigeon_released);
      this.fly(SKY, 0);
    });
  }

  /** Push: the pigeon is back. */
  Pigeon_Arrived() {
    this.fly(HOME, 1);
  }

  /**
   * `alpha` also gives the direction: 1 means coming home, fading in from 0 and mirrored by a
   * scale of -0.8; 0 means leaving, fading out from 1.
   */
  private fly(to: Point, alpha: number) {
    const { pigeon } = this;
    pigeon.setScale(alpha ? -SIZE : SIZE, SIZE);
    pigeon.setAnimation(0, "run", true);
    TweenUtil.alphaTo(pigeon, { from: 1 - alpha, to: alpha, time: 0.7 });
    TweenUtil.moveTo(pigeon, {
      to,
      time: 0.7,
      // The window may be closed during the 0.7 seconds of flight, and then there is no pigeon
      // left to animate.
      onComplete: () => pigeon.isValid && pigeon.setAnimation(0, "stand", true),
    });
  }
}
