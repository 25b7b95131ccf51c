import { type SpineObj, UiKitUtil, type View } from "#core";
import { binderOf } from "../../FMVC/Core/viewBaseClasses";
import { SpineUtil } from "../../Utils/SpineUtil";
import { playEffect } from "../effectsAndFigures";

type Host = Pick<View, "runTransitionClose"> & Partial<Pick<View, "runTransitionByName">>;

const LIGHT = "Spine/ui/UpLevel/efx_dengjitisheng";
/** Seconds. `firstStage`: maximum duration of the burst of light; if it hasn't loaded by then, it is left out. */
const TIME = { ignoreTaps: 0.5, firstStage: 2 };
/** `inSlot`: y relative to the burst of light, which moves the title. `alone`: y if there is no burst. */
const TITLE = { width: 360, height: 92, x: -180, inSlot: -46, alone: -206 };
/**
 * `runTransitionClose` returns this if the window stays open after a tap. The tap then only ends the burst of light.
 */
const HOST_STAYS = 1;

/** Light around a title. It bursts, then turns until its screen closes. */
export class UpgradeEffect extends binderOf("UIPublic_Window/UpgradeEffect") {
  canClickClose = true;

  private onComplete?: () => void;
  private isLooping = false;

  showLevel(isShown: boolean) {
    this.setPages({ c2: isShown ? "level" : "none" });
  }

  showLine(isShown: boolean) {
    const page = isShown ? "line" : "none";
    this.setPages({ c1: page, c4: page });
  }

  setLevel(before: number | string, current: number | string) {
    this.ui.$before.text = String(before);
    this.ui.$cur.text = String(current);
  }

  /** Runs once, when the burst of light has ended or is skipped. @published */
  setCompleteCallBack(callback: () => void) {
    this.onComplete = callback;
  }

  /** `title` is the path of a picture. */
  run(host: Host, title: string, noTapToClose = false, skipsBurst = false) {
    const { $mask } = this.ui;
    $mask.touchable = false;
    this.scheduleOnce(() => ($mask.touchable = true), TIME.ignoreTaps);
    if (!noTapToClose)
      $mask.addClickListener(() => {
        if (this.canClickClose && host.runTransitionClose() === HOST_STAYS) this.startLoop();
      });
    if (skipsBurst) this.startLoopWithTitle(title);
    else this.burst(title);
    this.play("enter");
    host.runTransitionByName?.("enter");
  }

  private burst(title: string) {
    const { spineParentDown2, spineParentUp2 } = this.ui;
    const light = playEffect(spineParentDown2, LIGHT, "fx_01_down");
    playEffect(spineParentUp2, LIGHT, "fx_01_up");
    light.whenLoaded(() => this.hangTitle(light, title), 0);
    light.setCompleteListener(() => this.startLoop());
    const giveUp = () => {
      if (light.isLoadComplete()) return this.startLoop();
      light.destroy();
      this.startLoopWithTitle(title);
    };
    this.scheduleOnce(giveUp, TIME.firstStage);
  }

  private hangTitle(light: SpineObj, title: string) {
    SpineUtil.addChildToSlot(light, this.titleAt(title, TITLE.inSlot), "wenzi");
  }

  private startLoopWithTitle(title: string) {
    this.ui.spineParentDown2.addChild(this.titleAt(title, TITLE.alone));
    this.startLoop();
  }

  private titleAt(title: string, y: number) {
    const picture = UiKitUtil.createLoader(title, this.view.belong);
    picture.autoSize = false;
    picture.fill = "scale";
    picture.setAlign("center", "middle");
    picture.setSize(TITLE.width, TITLE.height);
    picture.setPosition(TITLE.x, y);
    return picture;
  }

  private startLoop() {
    if (this.isLooping) return;
    this.isLooping = true;
    const { spineParentUp2, spineParentDown, spineParentUp } = this.ui;
    spineParentUp2.visible = false;
    playEffect(spineParentDown, LIGHT, "fx_02_down_loop", true);
    playEffect(spineParentUp, LIGHT, "fx_02_up_loop", true);
    this.onComplete?.();
  }
}
