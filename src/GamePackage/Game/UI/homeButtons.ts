import { SDKUtil } from "#login";
import type { ActivityType } from "../../Configs/GameDefType/ActivityType";
import { ModuleId, type ModuleName } from "../Consts/ModuleId";
import type { RedKey } from "../Consts/RedConst";
import type { HomeDot } from "../Manager/HomeDots";

interface HomeButtonStyle {
  icon?: string;
  /** Of the icon. */
  scale?: number;
  title?: string;
  /** Below the title, where there is room for one. */
  tip?: string;
  /** Moves in place of the icon. */
  figure?: { path: string; animation: string; scale?: number };
}

/** A button in the main screen's sky. Its module's row says where it stands; it shows only while the module is open. */
export interface HomeButton {
  /** The module that it opens. Its picture is "MainUIBtnIcon_" and this id. */
  id: number;
  /** The module whose row places it, if that is another. */
  configId?: number;
  /**
   * Doors of one place take turns: the first by its row's `iconSort` hangs there while it is open, the others wait on
   * the next page. So six hang in the sky at most, and a seventh, which is "passing": it is there for some hours or days.
   */
  place?: "weeks" | "races" | "event" | "passing";
  /** While this holds it goes before the others of its place: what waits behind it would be missed. */
  isUrgent?(): boolean;
  title: keyof Texts | (() => string);
  /** Keys of its red dot and of its video sign. */
  redType?: RedKey;
  /** What its red dot stands for; without it, that something is ready. */
  dot?: HomeDot;
  adType?: RedKey;
  /** Asked at every refresh; without it the door is always there. */
  checkShowFunc?(): boolean;
  /** The activity whose time it counts down. */
  actType?: ActivityType;
  /** The activity whose record may bring picture and title. */
  iconActType?: ActivityType;
  /** Seconds to count down, where no activity says. */
  leftTime?(): number;
  /** The number on its red dot. */
  count?(): number;
  /** Where it looks different from the usual; asked at every refresh. */
  style?(): HomeButtonStyle;
  /** In place of opening the module. */
  onTap?(): void;
}

/** The doors of the main screen, in the order in which they were added. A feature adds its own in its `index.ts`. */
export const homeButtons: HomeButton[] = [];

export const homeButtonOf = (
  module: ModuleName,
  title: HomeButton["title"],
  more: Partial<HomeButton> = {},
): HomeButton => ({
  id: ModuleId[module].id,
  title,
  ...more,
});

/** A store that reviews the game sees no offers. */
export const canShowOffers = () => !SDKUtil.isIosReview();
