/*
 * Shows a player's avatar, frame and head frame, and opens the player's details on a tap.
 * `setAppearanceData` picks the avatar and head frame from what the player wears, and the smaller
 * setters change one picture each. The two exported functions do the lookup and the tap handling
 * for other widgets as well.
 */
import type { UILoader, UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { AppearanceType } from "../../../Configs/GameDefType/AppearanceType";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { PlayerHeadUtil } from "../../Utils/PlayerHeadUtil";
import type { Appearance } from "../../Utils/SpineUtil";
import { showPicture, TapTag, Widget } from "./Widget";

type Icon = number | string;

export class PlayerCell extends Widget<{
  iconLoader: UILoader;
  frameLoader: UILoader;
  /** Worn by the player, and drawn over the avatar. */
  headFrameLoader: UILoader;
}> {
  /**
   * The design's own pictures, read before any setter replaces them. `setFrame` and `setRobotHead`
   * return to them when called without an id.
   */
  private designed = { head: "", frame: "" };

  override _initOnce() {
    this.designed = { head: this.ui.iconLoader.url, frame: this.ui.frameLoader.url };
    this.ui.iconLoader.fallbackUrl = PlayerHeadUtil.getUserHead();
  }

  /**
   * The avatar is the one worn as an appearance, or else `head`: the picture from the player's platform account, or a
   * default one.
   */
  setAppearanceData(worn?: Appearance, head?: Icon) {
    const avatarIcon = wornAppearanceIcon(worn, AppearanceType.HairColor);
    if (avatarIcon) this.setHairColor(avatarIcon);
    else this.setHead(head);
    this.setHeadFrame(wornAppearanceIcon(worn, AppearanceType.HeadFrame));
  }

  showOwn() {
    const { head, useAppearance: worn } = ModelManager.PlayerModel;
    this.setAppearanceData(worn, head);
  }

  /**
   * Without ids, a tap opens nothing and is left to the surrounding row.
   */
  setPlayer(serverId?: number, playerId?: number) {
    openPlayerOnTap(this.view, serverId, playerId);
  }

  setHead(head?: Icon | null) {
    showPicture(this.ui.iconLoader, PlayerHeadUtil.getUserHead(head));
    return this;
  }

  /**
   * 0 or an empty icon falls back to the default avatar.
   */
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

  /**
   * With `isOwn`, the given icon is ignored in favour of the player's own. Without an icon the
   * loader is hidden and emptied.
   */
  setHeadFrame(given: Icon = 0, isOwn = false) {
    const icon = isOwn ? ModelManager.PlayerModel.GetAppearanceHeadFrameIconID() : given;
    this.ui.headFrameLoader.visible = Boolean(icon);
    showPicture(this.ui.headFrameLoader, icon ? PathConfiger.getApperanceIcon(icon) : "");
    return this;
  }
}

/**
 * Returns 0 if any step of the lookup finds nothing, so callers can test the result as a
 * condition.
 */
export function wornAppearanceIcon(worn: Appearance | undefined, slot: AppearanceType): Icon {
  return DynamicConfigData.AppearanceActive[slot]?.[worn?.[slot]?.useId ?? 0]?.icon ?? 0;
}

export function openPlayerOnTap(object: UIObject, serverId = 0, playerId = 0) {
  object.addClickListener((event) => {
    const { PlayerModel } = ModelManager;
    // Checked at the time of the tap, not when the listener is added. Returning before
    // `stopPropagation` lets the tap reach the parent.
    if (!serverId || playerId <= 0 || playerId === PlayerModel.userid) return;
    // The row around the object may react to taps too.
    event.stopPropagation();
    PlayerModel.openPlayerInfo(serverId, playerId);
  }, TapTag.player);
}
