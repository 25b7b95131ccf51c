/*
 * Fills the places for buttons on the home screen from `HomeButton` descriptions. `drawHomeButton`
 * sets the icon and title, and `bindHomeButton` connects the red dot and the tap; both are
 * exported for buttons that need no more than that. `MainActivityBtn` adds a remaining time and a
 * light effect. Places are reused for other buttons, so `setData` has to overwrite or reset
 * whatever the last one left behind.
 */
import type { SpineObj } from "#core";
import {
  addSkeleton,
  BindManager,
  binderOf,
  DynamicConfigData,
  type HomeButton,
  HomeDot,
  ModelManager,
  ModuleUtil,
  showFigure,
  TimeLib,
  textOf,
} from "#game";
import type { Part, UILoader, UIObject } from "#uikit";
import { moduleRowOf } from "./arrangeHomeButtons";

declare global {
  interface Binders {
    MainActivityBtn: MainActivityBtn;
  }
}

/** Tag of the tap listener; replaced when the place shows another button. */
const TAP = 99;
const WIDTH = 80;

const LIGHTS = {
  glow: { skeleton: "gongxihuode_texiao", animation: "animation2", scale: 1 },
  frame: { skeleton: "p7_shouchong", animation: "shouchong", scale: 4 },
};
type Light = keyof typeof LIGHTS;
const FRAMED = 2;

/**
 * A string is looked up by `textOf`, while a function supplies the finished title.
 */
const titleOf = ({ title }: HomeButton) => (typeof title === "string" ? textOf(title) : title());

type Button = UIObject & { ui: { icon: UIObject; iconLoader?: UIObject } };

/** Returns the tip, for buttons that have room for it. */
export function drawHomeButton(button: Button, homeButton: HomeButton) {
  const activity = homeButton.iconActType
    ? ModelManager.ActivityModel.getActityByType(homeButton.iconActType)
    : false;
  const { iconSrc = "", iconName = "" } = activity || {};
  const { icon, scale = 1, title, tip = "", figure } = homeButton.style?.() ?? {};
  const { iconLoader } = button.ui;
  // The button's own style comes first, then the activity's icon, then one named after the id: 12
  // gives MainUIBtnIcon_12.
  button.icon = icon ?? `ui://MainUI/${iconSrc || `MainUIBtnIcon_${homeButton.id}`}`;
  // An empty title from the style is kept and shows nothing, but an empty name from the activity
  // falls back to the button's own title.
  button.text = title ?? (iconName || titleOf(homeButton));
  button.ui.icon.setScale(scale);
  button.ui.icon.visible = !figure;
  // Also called without a figure, because a reused button may still have the previous one.
  if (iconLoader) showFigure(iconLoader, figure?.path, figure?.scale ?? 1, figure?.animation);
  return tip;
}

export function bindHomeButton(button: UIObject, dot: Part<"UIPublic/DoubleRed">, homeButton: HomeButton) {
  const red = BindManager.bindDoubleRed(dot).limitOnHome(homeButton.dot ?? HomeDot.Ready);
  red.setData(homeButton.redType, homeButton.adType, homeButton.id);
  red.setRedNumFn(homeButton.count);
  button.addClickListener(
    () => (homeButton.onTap ? homeButton.onTap() : ModuleUtil.openModule(homeButton.id)),
    TAP,
  );
}

/** A small button in the upper part of the home screen, or on the page with summons. */
export class MainActivityBtn extends binderOf("MainUI/MainDoor") {
  /** Seconds. */
  leftTime = 0;
  private secondsLeft = () => 0;
  /**
   * Created when first needed and then kept. Later buttons in this place just switch their
   * visibility.
   */
  private readonly lights = new Map<Light, SpineObj>();

  /** Without a button, its place takes no width, so that incomplete rows stay at the screen's edge. */
  setData(homeButton?: HomeButton) {
    this.view.width = homeButton ? WIDTH : 0;
    this.view.alpha = homeButton ? 1 : 0;
    this.view.touchable = homeButton !== undefined;
    // Runs for an empty place, too, where it ends the countdown and hides the time; the next call
    // hides the lights.
    this._initTime(homeButton);
    this._initEffect(homeButton);
    if (!homeButton) {
      BindManager.bindDoubleRed(this.ui.img_red).setData();
      return;
    }
    this._initTitleIcon(homeButton);
    bindHomeButton(this.view, this.ui.img_red, homeButton);
  }

  /** Called every second. */
  countDown() {
    // Once zero is shown, `leftTime` is 0 and further calls do nothing until new data is set.
    if (this.leftTime > 0) this.showTime(this.secondsLeft());
  }

  protected _initTime(homeButton?: HomeButton) {
    const { ActivityModel, ServerTimeModel } = ModelManager;
    // An activity's time takes precedence over the button's own `leftTime`; with neither, no time
    // is shown.
    const seconds = homeButton?.actType
      ? ActivityModel.getLeftTimeSec(homeButton.actType)
      : (homeButton?.leftTime?.() ?? 0);
    // Keeps the end as a fixed point in server time. With 90 seconds left, a call after 30 seconds
    // gives 60, no matter how many calls were missed in between.
    const end = ServerTimeModel.getServerTimeMS() + 1000 * seconds;
    // Not counted down, because no frames run while the page is hidden.
    this.secondsLeft = () => Math.round((end - ServerTimeModel.getServerTimeMS()) / 1000);
    this.showTime(seconds);
  }

  private showTime(seconds: number) {
    this.leftTime = Math.max(0, seconds);
    this.setPages({ timeCtrl: seconds > 0 ? "yes" : "no" });
    this.ui.txt_time.text = seconds > 0 ? twoLargestUnits(seconds) : "";
  }

  protected _initTitleIcon(homeButton: HomeButton) {
    drawHomeButton(this.view, homeButton);
  }

  protected _initEffect(homeButton?: HomeButton) {
    const light = homeButton && lightOf(homeButton);
    if (light && !this.lights.has(light)) this.lights.set(light, createLight(light, this.ui.effectLoader));
    // Without a light, no kind matches, so all are hidden.
    for (const [kind, skeleton] of this.lights) skeleton.setVisible(kind === light);
  }
}

function lightOf(homeButton: HomeButton): Light | undefined {
  const effect = moduleRowOf(homeButton)?.effect;
  if (!effect) return undefined;
  // Effect 2 is the frame; other values except 0 give the glow.
  return effect === FRAMED ? "frame" : "glow";
}

function createLight(light: Light, holder: UILoader) {
  const { skeleton, ...options } = LIGHTS[light];
  return addSkeleton(holder, `Spine/UI/${skeleton}`, options);
}

/** Such as 2天05小时, 03小时04分 or 04分05秒. */
function twoLargestUnits(seconds: number) {
  const { common_day1: day, common_hourShort: hour, common_minute: minute } = DynamicConfigData.Desc;
  const text = TimeLib.GetTimeFormatDayText(seconds, undefined, 1);
  // With days, the text is cut after the hours, otherwise after the minutes: 2天05小时04分 becomes
  // 2天05小时. A text without hours is returned whole.
  const last = text.includes(day) ? hour : minute;
  const end = text.includes(hour) ? text.indexOf(last) : -1;
  return end < 0 ? text : text.slice(0, end + last.length);
}
