import { Dispatcher, FileCacheManager, LayerDepth, ViewManager } from "#core";
import type { UIButton } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ModuleId } from "../../Consts/ModuleId";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { ViewGroup } from "../../FMVC/Core/ViewGroup";
import { Window } from "../../FMVC/Core/Window";
import { RedManager } from "../../Manager/RedManager";

interface Door {
  title: string;
  view: string;
  args?: Record<string, unknown>;
  red?: string;
}

/** Seconds after which the rest of the game may rely on the main screen. */
const SETTLED = 1;

/** Where the game begins: for now a list of the screens that are built, each behind its door. */
export class MainUIView extends Window {
  declare ui: Screens["MainUI/MainUIView"];
  override _defaultBg = "Bg/loading.jpg";
  private doors: Door[] = [];

  override init() {
    this._packName = "MainUI";
    this._compName = "MainUIView";
    this._rootDepth = LayerDepth.MainUI;
  }

  override _initUI() {
    this.doors = [
      { title: DynamicConfigData.Desc.pigeon_title, view: "PigeonView", red: "M_PIGEON" },
      ...builtModules(),
    ];
    this.ui.list_doors.setItemRenderer((index, item: UIButton) => this.renderDoor(this.doors[index]!, item));
    this.ui.list_doors.setNumItems(this.doors.length);
    FileCacheManager.setIntForKey("hadEnterGame", 1, false, true);
    this.scheduleOnce(() => {
      ModelManager.LoginModel.mainUIInited = true;
    }, SETTLED);
  }

  /** Nobody is guided yet, so the main screen gives the guide's sign that the loading screen may go, too. */
  override _initEvent() {
    Dispatcher.dispatchEvent("TransitionDegree_close");
    Dispatcher.dispatchEvent("TransitionDegree_close");
  }

  private renderDoor({ title, view, args, red }: Door, item: UIButton) {
    item.text = title;
    item.addClickListener(() => ViewManager.open(view, args));
    RedManager.register(red, item.getChild("img_red"));
  }
}

/** One door for each screen, whether or not the player has come far enough for it. */
function builtModules(): Door[] {
  const doors = new Map<string, Door>();
  for (const { id, view, args } of Object.values(ModuleId)) {
    if (view === "MainUIView" || doors.has(view) || !ViewGroup.getClass(view)) continue;
    doors.set(view, { title: DynamicConfigData.t_module?.[id]?.name ?? view, view, args });
  }
  return [...doors.values()];
}
