import type { UILoader, UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { AppearanceType } from "../../../Configs/GameDefType/AppearanceType";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { PlayerHeadUtil } from "../../Utils/PlayerHeadUtil";
import type { Appearance } from "../../Utils/SpineUtil";
import { showPicture, TapTag, Widget } from "./widget";

type Icon = number | string;

/** A player's head in its frame. */
export class PlayerCell extends Widget<{
  iconLoader: UILoader;
  frameLoader: UILoader;
  /** The frame of a look, over the head. */
  headFrameLoader: UILoader;
}> {
  private designed = { head: "", frame: "" };

  override _initOnce() {
    this.designed = { head: this.ui.iconLoader.url, frame: this.ui.frameLoader.url };
    // Players' own pictures lie in a storage that may have lost one.
    this.ui.iconLoader.fallbackUrl = PlayerHeadUtil.getUserHead();
  }

  /** Head and frame as the player's looks have them. Who wears no face has the picture that they chose. */
  setAppearanceData(worn?: Appearance, head?: Icon) {
    const face = wornAppearanceIcon(worn, AppearanceType.HairColor);
    if (face) this.setHairColor(face);
    else this.setHead(head);
    this.setHeadFrame(wornAppearanceIcon(worn, AppearanceType.HeadFrame));
  }

  /** The player's own face: the one that they wear, else their picture, else the plain one of their sex. */
  showOwn() {
    const { head, useAppearance: worn } = ModelManager.PlayerModel;
    this.setAppearanceData(worn, head);
  }

  /** From now on a tap opens this player's panel. */
  setPlayer(serverId?: number, playerId?: number) {
    openPlayerOnTap(this.view, serverId, playerId);
  }

  setHead(head?: Icon | null) {
    showPicture(this.ui.iconLoader, PlayerHeadUtil.getUserHead(head));
    return this;
  }

  setHairColor(icon: Icon = 0) {
    if (!icon) return this.setHead();
    showPicture(this.ui.iconLoader, PathConfiger.getApperanceIcon(icon));
    return this;
  }

  /** @published */
  setRobotHead(id?: Icon) {
    showPicture(this.ui.iconLoader, id ? `UI/RobotHead/${id}.jpg` : this.designed.head);
    return this;
  }

  setFrame(id?: number) {
    showPicture(this.ui.frameLoader, id ? PlayerHeadUtil.getCurUserFrame(id) : this.designed.frame);
    return this;
  }

  /** @published */
  setRobotFrame() {
    return this.setFrame();
  }

  setHeadFrame(given: Icon = 0, isOwn = false) {
    const icon = isOwn ? ModelManager.PlayerModel.GetAppearanceHeadFrameIconID() : given;
    this.ui.headFrameLoader.visible = Boolean(icon);
    showPicture(this.ui.headFrameLoader, icon ? PathConfiger.getApperanceIcon(icon) : "");
    return this;
  }
}

/** The picture of what is worn in a slot; 0 for nothing. */
export function wornAppearanceIcon(worn: Appearance | undefined, slot: AppearanceType): Icon {
  return DynamicConfigData.AppearanceActive[slot]?.[worn?.[slot]?.useId ?? 0]?.icon ?? 0;
}

/** Nothing opens for the player's own picture, nor for a computer-run one. */
export function openPlayerOnTap(object: UIObject, serverId = 0, playerId = 0) {
  object.addClickListener((event) => {
    const { PlayerModel } = ModelManager;
    if (!serverId || playerId <= 0 || playerId === PlayerModel.userid) return;
    // The row around it may lead elsewhere.
    event.stopPropagation();
    PlayerModel.openPlayerInfo(serverId, playerId);
  }, TapTag.player);
}
