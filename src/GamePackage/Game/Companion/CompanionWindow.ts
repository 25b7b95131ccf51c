import { Dispatcher, LayerDepth } from "#core";
import { textOf } from "../../Configs/DynamicConfigData";
import type { TabArgs } from "../FMVC/Core/MutiWindow";
import { tabbedWindowOf } from "../FMVC/Core/viewBaseClasses";
import { RollTips } from "../UI/RollTips";
import type { MountBaseModel } from "./MountBaseModel";

/** Its tabs are a `LevelPage` and a `SeniorPage`; mounts also have one for taming. */
export abstract class CompanionWindow extends tabbedWindowOf("HiddenWeapons/HiddenWeaponsView") {
  declare _args: TabArgs;
  override _rootDepth = LayerDepth.PopWindow;
  protected abstract readonly closeEvent: "PlayerRoleView_updateMount" | "PlayerRoleView_BackDecoration";

  abstract getModel(): MountBaseModel;
  /** The help's text key, without the tab's number at its end. */
  abstract getHelpType(): string;
  abstract getTabNames(): string[];

  override _initUI() {
    const { ui } = this;
    const model = this.getModel();
    this._pageNode = ui.contentNode;
    this._args.viewData = this.getTabNames().map((title, i) => ({
      mid: model.getModelId(),
      red: `${model.getRedType()}_tab${i + 1}` as const,
      btData: { title },
    }));
    ui.frame.text = model.getTitle();
    ui.bg.url = `Bg/${model.place}_bg.png`;
    ui.btn_hint.addClickListener(() =>
      RollTips.showTips(textOf(`${this.getHelpType()}${ui.tabBar.selectedIndex + 1}`), ui.btn_hint),
    );
  }

  override _exit() {
    Dispatcher.dispatchEvent(this.closeEvent);
  }

  protected showName(name: string) {
    if (name) this.ui.txt_name.text = name;
  }
}
