import type { SpineObj } from "#core";
import {
  addSkeleton,
  BindManager,
  clamp,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  TaskConfiger,
  windowOf,
} from "#game";
import { KitEvent, type UIEvent, type UIObject } from "#uikit";

const [HERO, FOE] = ["p7_hero_3jie", "p7_fenghou"];
/** The slide must begin within this share of the track's width. */
const START_WITHIN = 0.8;
/** Percent of the slide at which the monsters fall, and the screen closes. */
const FALLS_AT = [5, 35, 65];
const WAKES_AT = 70;
/**
 * In pixels of the figures' holders, which are scaled down: how far a waiting monster's feet are below its holder's
 * origin, and how far the fought monster is in front of the hero.
 */
const [BELOW, AHEAD] = [38, 560];

const twoDigits = (value: number) => String(value).padStart(2, "0");
const put = (holder: UIObject, name: string, animation: string, loops: boolean, x = 0, y = 0) =>
  addSkeleton(holder, `Spine/UI/${name}`, { animation, loops, at: { x, y } });

/** Shown when the player has been inactive, and closed by sliding along a track. */
export class PowerSavingView extends windowOf("PowerSaving/PowerSavingView") {
  private foes: { figure: SpineObj; animation: string }[] = [];

  /** x on the track; undefined while nothing is dragged. */
  private slideStart?: number;

  override _initUI() {
    BindManager.bindHangUpSpeed(this.ui.hangUpSpeed);
    BindManager.bindBatteryInfoIcon(this.ui.batteryInfoIcon);
    this.putFigures();
    this.showManor();
    this.tick();
    this.schedule(() => this.tick(), 1);
    this.slideTo(0);
    this.view.addEventListener(KitEvent.TouchBegin, (touch: UIEvent) => this.begin(touch));
    this.view.addEventListener(KitEvent.TouchMove, (touch: UIEvent) => this.move(touch));
    this.view.addEventListener(KitEvent.TouchEnd, () => this.end());
  }

  private putFigures() {
    const { loader1, loader2, loader3, grip } = this.ui.slider.ui;
    this.foes = [loader1, loader2, loader3].map((holder) => ({
      figure: put(holder, FOE, "rush_loop", false, 0, -BELOW),
      animation: "rush_loop",
    }));
    put(grip.ui.effectLoader1, FOE, "run_hit", true, AHEAD).setScale(0.8, 0.8);
    put(grip.ui.effectLoader1, HERO, "attack_loop", true);
    put(grip.ui.effectLoader2, HERO, "rush_loop", true);
  }

  private showManor() {
    const { txt_manor, txt_manorStatus } = this.ui;
    const rows = Object.values(DynamicConfigData.SavePowerText);
    const row = rows.at(Math.floor(Math.random() * rows.length));
    txt_manor.text = row?.text1 ?? "";
    txt_manorStatus.text = row?.text2 ?? "";
    txt_manor.visible = txt_manorStatus.visible = ModuleUtil.hasModuleOpen(ModuleId.Manor.id);
  }

  private tick() {
    const now = new Date();
    const { ChapterId } = ModelManager.ChapterModel;
    this.ui.txt_time_min.text = twoDigits(now.getHours());
    this.ui.txt_time_sec.text = twoDigits(now.getMinutes());
    this.ui.txt_fight.text = DynamicConfigData.t_Chapter[ChapterId]
      ? TaskConfiger.getChapterDesc(ChapterId)
      : "";
  }

  private begin(touch: UIEvent) {
    const { touchNode } = this.ui;
    const { x } = touchNode.globalToLocal(touch.pos);
    this.slideStart = x > 0 && x < START_WITHIN * touchNode.width ? x : undefined;
    touch.captureTouch();
  }

  private move(touch: UIEvent) {
    if (this.slideStart === undefined) return;
    const { touchNode } = this.ui;
    const share =
      (touchNode.globalToLocal(touch.pos).x - this.slideStart) / (touchNode.width - this.slideStart);
    this.slideTo(100 * clamp(share, 0, 1));
  }

  private end() {
    this.slideStart = undefined;
    this.slideTo(0);
  }

  /** Which monsters fall depends on the position before this call, because that is what the player has already seen. */
  private slideTo(percent: number) {
    const { slider } = this.ui;
    const reached = percent > 0 ? Math.round(slider.value) : 0;
    slider.setPages({ c1: percent > 0 ? "sliding" : "resting" });
    slider.ui.grip.setPages({ button: percent > 0 ? "selected" : "up" });
    for (const [index, foe] of this.foes.entries()) {
      const animation = reached >= FALLS_AT[index] ? "rush_hit" : "rush_loop";
      if (animation !== foe.animation) foe.figure.setAnimation(0, animation, false);
      foe.animation = animation;
    }
    slider.value = percent;
    if (reached >= WAKES_AT) this.closeView();
  }
}
