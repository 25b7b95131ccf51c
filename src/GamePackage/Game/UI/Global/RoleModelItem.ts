import type { SpineObj } from "#core";
import type { UIComponent, UILoader, UIText } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { AppearanceType } from "../../../Configs/GameDefType/AppearanceType";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { SpineManager } from "../../Manager/SpineManager";
import { PlayerFigure } from "../../Utils/PlayerFigure";
import { type Appearance, Face, RoleSpineCompleteTag, SpineDepth } from "../../Utils/SpineUtil";
import { openPlayerOnTap, wornAppearanceIcon } from "./PlayerCell";
import { showPicture, Widget } from "./Widget";

interface Children {
  /** Its origin is where the figure's feet are. */
  roleModel: UIComponent;
  stageItem?: UIComponent;
  /** The player's title, positioned by the middle of its lower edge. */
  designation?: UILoader;
  txt_designation?: UIText;
}

const TITLE_TAG = 9531;

/** A player's full figure: body, mount, hidden weapon, back decoration and title. */
export class RoleModelItem extends Widget<Children> {
  private built?: { parts: string; worn?: Appearance; body: SpineObj };
  private skin: string = Face.calm;
  private action = "stand";

  /** Only rebuilt if the hero or the mount has changed, or with `force`. */
  setData(
    heroModel?: string,
    mountId = 0,
    weaponId = 0,
    player?: { useAppearance?: Appearance },
    force = false,
  ) {
    if (force) this.built = undefined;
    this.build(`${heroModel} ${mountId}`, heroModel, [mountId, weaponId], player?.useAppearance);
  }

  /** Without an outfit. */
  setHero(heroModel: string, ...companions: [mountId: number, weaponId: number, backId: number]) {
    this.build(`${heroModel} ${companions}`, heroModel, companions);
  }

  private build(parts: string, heroModel: string | undefined, companions: number[], worn?: Appearance) {
    if (this.built?.parts === parts) return;
    const [mountId, weaponId, backId] = companions;
    const holder = this.ui.roleModel;
    for (const part of [...holder.node.children]) part.destroy();
    const body = PlayerFigure.addPlayer(holder, worn, heroModel);
    body.order = SpineDepth.hero;
    this.built = { parts, worn, body };
    this.action = "stand";
    PlayerFigure.showWhenSettled(holder, body, this);
    if (mountId) PlayerFigure.addMount(holder, body, worn, mountId);
    if (weaponId) PlayerFigure.addHiddenWeapons(holder, body, worn, weaponId);
    body.whenLoaded(() => {
      if (SpineManager.isHaveBon(body, "wings")) PlayerFigure.addBackDecoration(holder, body, worn, backId);
    }, RoleSpineCompleteTag.InitBack);
    this.ui.designation?.setVisible(false);
    this.ui.txt_designation?.setVisible(false);
  }

  /** Call this after each `setData`, which hides the title if it builds a new figure. */
  showAppearanceTitle() {
    const { designation: title, txt_designation: titleText, roleModel: holder } = this.ui;
    const icon = wornAppearanceIcon(this.built?.worn, AppearanceType.Title);
    if (!title || !icon || !this.built) return;
    const { body, worn } = this.built;
    const id = PlayerFigure.getAppearanceId(worn, AppearanceType.Title);
    title.visible = true;
    titleText?.setVisible(true);
    if (titleText) titleText.text = DynamicConfigData.AppearanceActive[AppearanceType.Title][id].name;
    showPicture(title, PathConfiger.getApperanceIcon(icon));
    // The title stays above the highest point that the head has reached, so that it doesn't sway. A mount that loads
    // later lifts the rider, and the title with it.
    let highest = Number.POSITIVE_INFINITY;
    const follow = () => {
      highest = Math.min(highest, SpineManager.getBonPosition(body, "hanging_point").y - body.y);
      title.y = holder.y + highest * holder.scaleY;
      if (titleText) titleText.y = title.y;
    };
    body.whenLoaded(() => {
      follow();
      body.addUpdateCallBack("title", follow);
    }, TITLE_TAG);
  }

  get skinName() {
    return this.skin;
  }
  set skinName(name: string) {
    this.setSkin(name);
  }

  setSkin(name: string) {
    this.skin = name;
    this.built?.body.setSkin(name);
  }

  setAction(name: string) {
    if (name === this.action) return;
    this.action = name;
    this.built?.body.setAnimation(0, name, true);
  }

  setStageLevel(level = 0) {
    this.ui.stageItem?.getController("stage")?.setSelectedIndex(level);
  }

  setPlayer(serverId?: number, playerId?: number) {
    openPlayerOnTap(this.view, serverId, playerId);
  }

  setColor(color: string) {
    if (this.built) this.built.body.color = color;
  }

  /** 0.4 by default. A negative `x` makes the figure face left. */
  setScale(x: number, y = Math.abs(x)) {
    this.ui.roleModel.setScale(x, y);
  }

  setModelScale(x: number, y?: number) {
    this.setScale(x, y);
  }

  /** @published */
  setRotation(degrees: number) {
    this.view.rotation = degrees;
  }
}
