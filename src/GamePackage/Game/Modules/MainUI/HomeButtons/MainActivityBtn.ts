import type { SpineObj } from "#core";
import {
  BindManager,
  binderOf,
  DynamicConfigData,
  type HomeButton,
  HomeDot,
  ModelManager,
  ModuleUtil,
  SpineUtil,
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

/** Tag of a home button's only tap listener, which is replaced when the button shows something else. */
const TAP = 99;
const WIDTH = 80;

/** Effects around a home button, by the `effect` of its table row. */
const LIGHTS = {
  glow: { skeleton: "gongxihuode_texiao", animation: "animation2", scale: 1 },
  frame: { skeleton: "p7_shouchong", animation: "shouchong", scale: 4 },
};
type Light = keyof typeof LIGHTS;
const FRAMED = 2;

const titleOf = ({ title }: HomeButton) => (typeof title === "string" ? textOf(title) : title());

type Button = UIObject & { ui: { icon: UIObject; iconLoader?: UIObject } };

/** Draws a home button's picture and title: the button's own, or those of its activity, or the default ones. */
export function drawHomeButton(button: Button, door: HomeButton) {
  const activity = door.iconActType ? ModelManager.ActivityModel.getActityByType(door.iconActType) : false;
  const { iconSrc = "", iconName = "" } = activity || {};
  const { icon, scale = 1, title, tip = "", figure } = door.style?.() ?? {};
  const { iconLoader } = button.ui;
  button.icon = icon ?? `ui://MainUI/${iconSrc || `MainUIBtnIcon_${door.id}`}`;
  button.text = title ?? (iconName || titleOf(door));
  button.ui.icon.setScale(scale);
  button.ui.icon.visible = !figure;
  if (iconLoader) showFigure(iconLoader, figure?.path, figure?.scale ?? 1, figure?.animation);
  return tip;
}

/** Sets up what all home buttons share: their red dot, and the tap that opens their module. */
export function bindHomeButton(button: UIObject, dot: Part<"UIPublic/DoubleRed">, door: HomeButton) {
  const red = BindManager.bindDoubleRed(dot).atHome(door.dot ?? HomeDot.Ready);
  red.setData(door.redType, door.adType, door.id);
  red.setRedNumFn(door.count);
  button.addClickListener(() => (door.onTap ? door.onTap() : ModuleUtil.openModule(door.id)), TAP);
}

/** A small button in the upper part of the home screen, optionally with a countdown and a light effect. */
export class MainActivityBtn extends binderOf("MainUI/MainDoor") {
  /** Seconds that the home button's countdown shows. */
  leftTime = 0;
  private secondsLeft = () => 0;
  private readonly lights = new Map<Light, SpineObj>();

  /**
   * Shows a home button. Without one, its place is empty and takes no width, so that incomplete rows stay at the
   * screen's edge.
   */
  setData(door?: HomeButton) {
    this.view.width = door ? WIDTH : 0;
    this.view.alpha = door ? 1 : 0;
    this.view.touchable = door !== undefined;
    this._initTime(door);
    this._initEffect(door);
    if (!door) {
      BindManager.bindDoubleRed(this.ui.img_red).setData();
      return;
    }
    this._initTitleIcon(door);
    bindHomeButton(this.view, this.ui.img_red, door);
  }

  /** Updates the home button's countdown; called every second. */
  countDown() {
    if (this.leftTime > 0) this.showTime(this.secondsLeft());
  }

  protected _initTime(door?: HomeButton) {
    const { ActivityModel, ServerTimeModel } = ModelManager;
    const seconds = door?.actType ? ActivityModel.getLeftTimeSec(door.actType) : (door?.leftTime?.() ?? 0);
    const end = ServerTimeModel.getServerTimeMS() + 1000 * seconds;
    // Calculate the time left from the end time, because no frames run while the page is hidden.
    this.secondsLeft = () => Math.round((end - ServerTimeModel.getServerTimeMS()) / 1000);
    this.showTime(seconds);
  }

  private showTime(seconds: number) {
    this.leftTime = Math.max(0, seconds);
    this.setPages({ timeCtrl: seconds > 0 ? "yes" : "no" });
    this.ui.txt_time.text = seconds > 0 ? twoLargestUnits(seconds) : "";
  }

  protected _initTitleIcon(door: HomeButton) {
    drawHomeButton(this.view, door);
  }

  protected _initEffect(door?: HomeButton) {
    const light = door && lightOf(door);
    if (light && !this.lights.has(light)) this.lights.set(light, kindle(light, this.ui.effectLoader));
    for (const [kind, skeleton] of this.lights) skeleton.setVisible(kind === light);
  }
}

function lightOf(door: HomeButton): Light | undefined {
  const effect = moduleRowOf(door)?.effect;
  if (!effect) return undefined;
  return effect === FRAMED ? "frame" : "glow";
}

function kindle(light: Light, holder: UILoader) {
  const { skeleton, animation, scale } = LIGHTS[light];
  const effect = SpineUtil.createSpineObj(holder, { x: 0, y: 0 }, animation, "Spine/UI", skeleton);
  effect.setScale(scale, scale);
  return effect;
}

/** Returns the time left on a home button's countdown as text, such as 2天05小时, 03小时04分 or 04分05秒. */
function twoLargestUnits(seconds: number) {
  const { common_day1: day, common_hourShort: hour, common_minute: minute } = DynamicConfigData.Desc;
  const text = TimeLib.GetTimeFormatDayText(seconds, undefined, 1);
  const last = text.includes(day) ? hour : minute;
  const end = text.includes(hour) ? text.indexOf(last) : -1;
  return end < 0 ? text : text.slice(0, end + last.length);
}
