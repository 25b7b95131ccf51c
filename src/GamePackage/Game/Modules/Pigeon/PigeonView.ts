import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { MutiWindow } from "../../FMVC/Core/MutiWindow";
import { RollTips } from "../../UI/RollTips";

/** Where pigeons are sent off and their letters opened. */
export class PigeonView extends MutiWindow {
  declare ui: Screens["Pigeon/PigeonView"];

  override init() {
    const { pigeon_letters, pigeon_gifts } = DynamicConfigData.Desc;
    this._packName = "Pigeon";
    this._compName = "PigeonView";
    this._args.viewData = [
      { page: "PigeonLettersView", red: "V_PIGEON_LETTERS", btData: { title: pigeon_letters } },
      { page: "PigeonGiftsView", red: "V_PIGEON_GIFTS", btData: { title: pigeon_gifts } },
    ];
  }

  /** Paper covers it all. */
  override _initBg() {}

  override _initUI() {
    this._pageNode = this._frame.getChild("contentNode");
    this.ui.btn_release.addClickListener(() =>
      ModelManager.PigeonModel.release(() => RollTips.show(DynamicConfigData.Desc.pigeon_released)),
    );
  }
}
