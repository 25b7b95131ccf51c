/*
 * Plays a banner and reveals a row of pictures with names, one after the other. `_initUI` only
 * prepares this and starts the timers; `showBanner` does the rest after a short delay. On leaving,
 * `_exit` stops the reveal and calls the caller's callbacks.
 */
import { Dispatcher, LayerDepth, Scheduler } from "#core";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { windowOf } from "../../FMVC/Core/viewBaseClasses";
import { playEffect } from "../effectsAndFigures";
import { Reveal } from "./Reveal";
import { entryName, type RewardEntry } from "./rewardEntries";

/** Seconds after the dark background. */
const BANNER_DELAY = 0.1;

/** A banner with congratulations, and pictures of the items received. */
export class FurnitureShowView extends windowOf("UIPublic_Window/FurnitureShowView") {
  declare _args: {
    reward: readonly RewardEntry[];
    /** Seconds. */
    autoCloseTime?: number;
    closeCallBack?(caller?: unknown): void;
    closeCaller?: unknown;
    closefuc?(): void;
  };
  override _rootDepth = LayerDepth.AlertWindow;

  private reveal?: Reveal;

  override _initUI() {
    const { autoCloseTime = 0 } = this._args;
    // Left out or 0, the time starts no timer, and the view stays until something else closes it.
    if (autoCloseTime > 0) this.scheduleOnce(() => this.closeView(), autoCloseTime);
    // Holds the first frame of the transition during the delay, so that the banner doesn't appear
    // in its final state beforehand.
    this.view.getTransition("t0")?.setToStart();
    this.scheduleOnce(() => this.showBanner(), BANNER_DELAY);
  }

  private showBanner() {
    const { textLoader, spineParent, awardList } = this.ui;
    const { reward } = this._args;
    textLoader.url = "UI/AwardShow/gongxihuode.png";
    this.play("t0");
    const light = playEffect(spineParent, "Spine/ui/jiesuan/efx_gxhuode", "gongxihuode");
    // The name is checked so that only the end of the opening animation starts the loop, not the
    // end of a round of the loop itself.
    light.setCompleteListener((animation) => {
      if (animation === "gongxihuode") light.setAnimation(0, "gongxihuode_loop", true);
    });
    awardList.opaque = false;
    const reveal = (this.reveal = new Reveal(awardList));
    reveal.start(reward.length, () =>
      awardList.fill(reward, (cell, entry, index) => {
        cell.ui.loader_item.url = PathConfiger.getItemIcon(entry.code);
        cell.ui.txt_name.text = entryName(entry);
        reveal.cell(cell, index, () => {
          playEffect(cell.ui.effectLoader, "Spine/ui/jiesuanOld/efx_jiesuan", "wuti_chuxian");
          cell.play("t0");
        });
      }),
    );
  }

  override _exit() {
    const { closeCallBack, closeCaller, closefuc } = this._args;
    // Still undefined if the view closes before the banner has come.
    this.reveal?.stop();
    // Waits a frame, so both callbacks below have run before the event is sent.
    Scheduler.scheduleNextFrame(() => Dispatcher.dispatchEvent("module_open_hint"));
    closeCallBack?.(closeCaller);
    closefuc?.();
  }
}
