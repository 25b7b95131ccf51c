import { SDKUtil } from "#login";
import type { ActivityType } from "../../Configs/GameDefType/ActivityType";
import { ModuleId, type ModuleName } from "../Consts/ModuleId";
import type { RedKey } from "../Consts/RedConst";
import type { HomeDot } from "../Manager/homeRedDots";

interface HomeButtonStyle {
  icon?: string;
  scale?: number;
  title?: string;
  /** Below the title, if there is room. */
  tip?: string;
  /** Replaces the icon. */
  figure?: { path: string; animation: string; scale?: number };
}

/** Only shown while the module is unlocked. */
export interface HomeButton {
  /** Id of the module that the button opens. The usual picture is "MainUIBtnIcon_" plus this id. */
  id: number;
  /** Id of the module whose table row gives the position, if it isn't `id`. */
  configId?: number;
  /**
   * Buttons with the same place share one position, which shows an urgent button, or else the first by `iconSort`. The
   * player finds the others on the last pages of the button grid. "passing" is for events of a few hours or days.
   */
  place?: "weeks" | "races" | "event" | "passing";
  /** For example because a reward can be claimed. */
  isUrgent?(): boolean;
  title: keyof Texts | (() => string);
  redType?: RedKey;
  /** By default `HomeDot.Ready`. */
  dot?: HomeDot;
  adType?: RedKey;
  /** Called at each refresh of the buttons while the module is unlocked. */
  checkShowFunc?(): boolean;
  /** The button shows this activity's remaining time. */
  actType?: ActivityType;
  /** This activity's data from the server may set the picture and title. */
  iconActType?: ActivityType;
  /** Seconds. Only used without `actType`. */
  leftTime?(): number;
  /** Number in the red dot. */
  count?(): number;
  style?(): HomeButtonStyle;
  /** Replaces opening the module. */
  onTap?(): void;
}

/** Features add theirs in their `index.ts`. */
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

export const canShowOffers = () => !SDKUtil.isIosReview();
