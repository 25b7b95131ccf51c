import { Dispatcher, FileCacheManager, LayerDepth, type SpineObj, ViewManager } from "#core";
import { LoginUtil } from "#login";
import { escapeMarkup, type UIButton } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { ModuleId } from "../../Consts/ModuleId";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { ViewGroup } from "../../FMVC/Core/ViewGroup";
import { Window } from "../../FMVC/Core/Window";
import { RedManager } from "../../Manager/RedManager";
import { FIRST_CAREER, SpineUtil } from "../../Utils/SpineUtil";

interface Door {
  title: string;
  icon: string;
  view: string;
  args?: Record<string, unknown>;
  red?: string;
}

/** Seconds after which the rest of the game may rely on the main screen. */
const SETTLED = 1;

/** Where the game begins: the player's figure rests on its way, above the doors to the screens that are built. */
export class MainUIView extends Window {
  declare ui: Screens["MainUI/MainUIView"];
  private doors: Door[] = [];

  override init() {
    this._packName = "MainUI";
    this._compName = "MainUIView";
    this._rootDepth = LayerDepth.MainUI;
  }

  override _initUI() {
    this.showPlayer();
    this.showDoors();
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

  override _initBg() {
    this.user_login_success();
  }

  /** The player and the server's time become known while this screen is built, or later. */
  user_login_success() {
    this.ui.txt_name.text =
      escapeMarkup(ModelManager.PlayerModel.username) || DynamicConfigData.t_Career[FIRST_CAREER]!.name;
    this.setBg(ModelManager.ServerTimeModel.getIsDayTime() ? "home_day.jpg" : "home_night.jpg");
  }

  private showPlayer() {
    const { figures, btn_hero, portrait, txt_server } = this.ui;
    portrait.setURL(PathConfiger.getCareerIcon(FIRST_CAREER));
    txt_server.text = LoginUtil.LoginModel.getLoginServerInfo()?.name ?? "";
    const fox = SpineUtil.createSpineObj(figures, { x: 150, y: -14 }, "stand", "Spine/pet", "fox");
    fox.setScale(0.6, 0.6);
    const hero = SpineUtil.createPlayerObj(figures, "stand", FIRST_CAREER);
    hero.setPosition(350, 0);
    hero.setScale(0.62, 0.62);
    btn_hero.addClickListener(() => strike(hero));
  }

  private showDoors() {
    const { pigeon_title, mainUI_notices, mainUI_service } = DynamicConfigData.Desc;
    this.doors = [
      { title: pigeon_title, icon: "mail", view: "PigeonView", red: "M_PIGEON" },
      { title: mainUI_notices, icon: "notice", view: "GameNoticeView" },
      { title: mainUI_service, icon: "service", view: "ServiceCommitView" },
      ...builtModules(),
    ];
    this.ui.list_doors.setItemRenderer((index, item: UIButton) => this.renderDoor(this.doors[index]!, item));
    this.ui.list_doors.setNumItems(this.doors.length);
  }

  private renderDoor({ title, icon, view, args, red }: Door, item: UIButton) {
    item.text = title;
    item.icon = PathConfiger.getBaseItemIcon(icon);
    item.addClickListener(() => ViewManager.openByName(view, args));
    RedManager.register(red, item.getChild("img_red"));
  }
}

/** Once, and back to rest. */
function strike(hero: SpineObj) {
  hero.setAnimation(0, "attack", false);
  hero.setCompleteListener(() => {
    hero.setCompleteListener();
    hero.setAnimation(0, "stand", true);
  });
}

/** One door for each screen, whether or not the player has come far enough for it. */
function builtModules(): Door[] {
  const doors = new Map<string, Door>();
  for (const { id, view, args } of Object.values(ModuleId)) {
    if (view === "MainUIView" || doors.has(view) || !ViewGroup.getClass(view)) continue;
    doors.set(view, { title: DynamicConfigData.t_module?.[id]?.name ?? view, icon: "adventure", view, args });
  }
  return [...doors.values()];
}
