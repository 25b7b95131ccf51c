import { SDKUtil } from "#login";
import type { ActivityType } from "../../Configs/GameDefType/ActivityType";
import { ModuleId, type ModuleName } from "../Consts/ModuleId";
import type { RedKey } from "../Consts/RedConst";
import type { HomeDot } from "../Manager/homeRedDots";

interface HomeButtonStyle {
  icon?: string;
  scale?: number;
  title?: string;
  /** Text below the home-screen button's title, if there is room. */
  tip?: string;
  /** An animation shown instead of the home-screen button's icon. */
  figure?: { path: string; animation: string; scale?: number };
}

/**
 * A button in the upper part of the home screen. Its position comes from the module's table row. It is only shown while
 * the module is unlocked.
 */
export interface HomeButton {
  /** Id of the module that the button opens. The button's picture is "MainUIBtnIcon_" plus this id. */
  id: number;
  /** Id of the module whose table row gives the home-screen button's position, if it isn't `id`. */
  configId?: number;
  /**
   * Home-screen buttons with the same place share one position, which shows an urgent button, or else the first by
   * `iconSort`. The player finds the others on the last page of the button grid. The place "passing" is for events of a
   * few hours or days.
   */
  place?: "weeks" | "races" | "event" | "passing";
  /**
   * While this returns true, this home-screen button is shown instead of the others that share its position, for
   * example because a reward can be claimed.
   */
  isUrgent?(): boolean;
  title: keyof Texts | (() => string);
  redType?: RedKey;
  /** What the button's red dot means; by default that something is ready. */
  dot?: HomeDot;
  adType?: RedKey;
  /**
   * Returns whether to show the button. Called at every refresh of the home screen. Without this function the button is
   * always shown.
   */
  checkShowFunc?(): boolean;
  /** The activity whose remaining time the home-screen button shows. */
  actType?: ActivityType;
  /** The activity whose data from the server may set the home-screen button's picture and title. */
  iconActType?: ActivityType;
  /**
   * Returns the remaining seconds that the home-screen button shows. Only used without `actType`: otherwise the button
   * shows the remaining time of that activity.
   */
  leftTime?(): number;
  /** Returns the number in the home-screen button's red dot. */
  count?(): number;
  /** Returns changes to the home-screen button's usual look. Called at every refresh of the home screen. */
  style?(): HomeButtonStyle;
  /** Called when the home-screen button is tapped, instead of opening the module. */
  onTap?(): void;
}

/** The buttons of the home screen, in the order in which they were added. Features add theirs in their `index.ts`. */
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

/** Whether offers may be shown: not while Apple is reviewing this build. */
export const canShowOffers = () => !SDKUtil.isIosReview();
