import { Dispatcher, type ScheduleHandle, Scheduler, type SpineObj, SpriteObj } from "#core";
import { currentTap } from "#engine";
import { addSkeleton, DynamicConfigData, Face, ModelManager, RollTips, serverTime } from "#game";
import type { Part } from "#uikit";
import { PHASE_EVENTS } from "./FishEvent";
import type { FishingQte } from "./FishingQte";
import { CATCH_SHOWN_SECONDS, FishRewardPlay } from "./FishRewardPlay";
import { FishUtil } from "./FishUtil";
import { fishPicture } from "./fishDisplay";
import { HOOKED_FISH_PICTURE } from "./hookedFishPictureSize";
import {
  FishingHeroPhaseLimit,
  FishingHeroPhaseLimitAni,
  FishingPhase,
  FishingResult,
  FishingShouGanState,
} from "./IFishGame";

/** Seconds: `cast` until the line is in the water, `reel` until a catch is out of it; the others are pauses. */
const TIME = { cast: 0.8, reel: 1.3, emptyHook: 0.5, nextCast: 1 };

/** Of a fish that jumps out of the water. */
const PICTURE_SCALE = 0.5;

/** The part of the fishing screen that is used here. */
export interface Mediator {
  /** Puts the selected bait on the hook. Returns false if the player has none. */
  onPaoGan(): boolean;
}

type Moment = "cast" | "bite" | "reel" | "end";

const { IDLE, PAO_GAN, DIAO_YV, START_BITE_BAIT, BITE_BAIT, BITE_BAIT_ZHENG_ZHA } = FishingPhase;
const { AFTER_BITE_BAIT, SHOU_GAN, END } = FishingPhase;
const { LITTILE_FISH, QTE } = FishingShouGanState;

/**
 * Controls one cast after another, and the angler's animations. Timers, the transitions of the water, server replies
 * and taps change the phase; the angler's skeleton never does. So casts go on behind other windows, and before the
 * skeleton has loaded.
 */
export class FishingHeroState {
  readonly state = ModelManager.FishModel.fishingState;
  readonly spineHero: SpineObj;
  private readonly catchPicture = new SpriteObj("catch");
  private readonly reward: FishRewardPlay;
  private readonly timers = new Map<Moment, ScheduleHandle>();
  private nextIdleTime = 0;

  constructor(
    private readonly mediator: Mediator,
    scene: Part<"FishGame/Water">,
    private readonly rodButton: Part<"FishGame/RodButton">,
    private readonly qte: FishingQte,
  ) {
    this.state.reset();
    this.reward = new FishRewardPlay(scene);
    const { loader_hero } = scene.ui;
    this.spineHero = addSkeleton(loader_hero, "Spine/UI/diaoyv", { animation: "stand" });
    this.catchPicture.belong = loader_hero.belong;
    this.catchPicture.setAnchor(
      HOOKED_FISH_PICTURE.mouth.x / HOOKED_FISH_PICTURE.width,
      1 - HOOKED_FISH_PICTURE.mouth.y / HOOKED_FISH_PICTURE.height,
    );
    this.catchPicture.setScale(PICTURE_SCALE);
    this.spineHero.addChildToSlot("yv", this.catchPicture);
    rodButton.addClickListener(() => this.onRod());
    rodButton.addLongPressListener(
      () => this.state.phase === SHOU_GAN && qte.onLongPress(),
      0.01,
      () => qte.onLongPressUp(),
    );
    this.setState(IDLE);
    ModelManager.FishAutoModel.setHeroState(this);
    ModelManager.FishAutoModel.auto = false;
  }

  /** Returns false if the new phase can't follow the current one. Listeners may change the phase again at once. */
  setState(phase: FishingPhase, shouganState = FishingShouGanState.NONE) {
    const { state } = this;
    if (!FishingHeroPhaseLimit[state.phase].includes(phase)) return false;
    const [animation, loop] = FishingHeroPhaseLimitAni[phase] ?? [];
    if (animation) this.playAni(animation, loop, phase === END);
    Object.assign(state, { phase, shouganState });
    this.rodButton.setPages({
      stateCtrl: phase === IDLE || phase === END ? "ready" : "cast",
      word: rodButtonPage(phase, shouganState),
    });
    Dispatcher.dispatchEvent(PHASE_EVENTS[shouganState ? `${phase}_${shouganState}` : phase]);
    return true;
  }

  private playAni(name: string, loop = false, isOver = false) {
    const { id, result } = ModelManager.FishModel.fishingData;
    const isReeling = name === "shanggou_2";
    const hasCaught = (isReeling || isOver) && result === FishingResult.SUCCESS && id !== 0;
    this.spineHero.setSkin(hasCaught ? Face.hurt : Face.calm);
    this.catchPicture.active = hasCaught && isReeling;
    if (this.catchPicture.active) this.catchPicture.setURL(fishPicture(id, "_leap"));
    this.spineHero.setAnimation(0, name, loop);
  }

  private after(moment: Moment, seconds: number, then: () => void) {
    this.cancelTimer(moment);
    this.timers.set(
      moment,
      Scheduler.scheduleOnce(seconds, () => {
        this.timers.delete(moment);
        then();
      }),
    );
  }

  private cancelTimer(moment: Moment) {
    Scheduler.unschedule(this.timers.get(moment));
    this.timers.delete(moment);
  }

  private onRod() {
    if (ModelManager.FishAutoModel.auto && this.state.phase !== IDLE)
      RollTips.show(DynamicConfigData.Desc.Fish_Desc10);
    else this.doRod();
  }

  doRod() {
    const { Fish_Desc4, Fish_Desc5, Fish_Desc6 } = DynamicConfigData.Desc;
    const { phase, shouganState } = this.state;
    // The first of two quick taps has just begun this phase.
    const refuse = (text: string) => currentTap()?.isSecond || RollTips.show(text);
    if (phase === IDLE) this.onPaoGan();
    else if (phase >= PAO_GAN && phase <= START_BITE_BAIT) refuse(Fish_Desc4);
    else if (phase === BITE_BAIT || phase === BITE_BAIT_ZHENG_ZHA) this.startFishing();
    else if (phase === SHOU_GAN && shouganState === QTE) this.qte.onClick();
    else if (phase === SHOU_GAN) refuse(Fish_Desc5);
    else if (phase === END && serverTime() <= this.nextIdleTime) RollTips.show(Fish_Desc6);
    else if (phase === END) this.onPaoGan();
  }

  /** Casts the line. */
  onPaoGan() {
    if (!this.mediator.onPaoGan() || !this.setState(PAO_GAN)) return;
    const { FishModel } = ModelManager;
    const { minTime, maxTime } = FishUtil.getConst();
    this.cancelTimer("end");
    this.after("cast", TIME.cast, () => this.setState(DIAO_YV));
    this.after("bite", minTime + Math.random() * (maxTime - minTime), () => this.setState(START_BITE_BAIT));
    FishModel.FishGame_StartFish(FishModel.cacheData.placeId, FishModel.fishingData.baitItemCode);
  }

  biteBait() {
    this.setState(BITE_BAIT);
  }

  biteBaitZhengZha() {
    this.setState(BITE_BAIT_ZHENG_ZHA);
  }

  /** Pulls the line. Asks the player to wait if the server hasn't answered the cast yet. */
  startFishing() {
    const { protoState, isAsked } = ModelManager.FishModel.fishingData;
    if (isAsked) return;
    if (protoState) this.setState(AFTER_BITE_BAIT);
    else RollTips.show(DynamicConfigData.Desc.Fish_Desc6);
  }

  // Reeling in

  onShouGan(kind: FishingShouGanState) {
    if (!this.setState(SHOU_GAN, kind)) return;
    const { id } = ModelManager.FishModel.fishingData;
    if (kind === QTE) this.qte.start(FishUtil.getWeightConfig(id)?.quality ?? 1);
    else this.reelIn(kind === LITTILE_FISH && id !== 0);
  }

  /** Sets the phase directly, because `setState` can't skip any. */
  resumeFight() {
    this.playAni(...FishingHeroPhaseLimitAni[BITE_BAIT]!);
    this.state.phase = AFTER_BITE_BAIT;
    this.onShouGan(QTE);
  }

  onQteSuccess() {
    this.reelIn(true);
  }

  onQteFail() {
    this.reelIn(false);
  }

  private reelIn(isCaught: boolean) {
    this.playAni("shanggou_2");
    this.rodButton.setPages({ word: "wait" });
    if (isCaught) this.reward.prepare();
    Dispatcher.dispatchEvent("FishAni_shanggou_2_end");
    this.after("reel", TIME.reel, () => {
      this.setEndState(isCaught ? CATCH_SHOWN_SECONDS : TIME.emptyHook);
      if (isCaught) this.reward.playReward();
      else RollTips.show(DynamicConfigData.Desc.Fish_Desc14);
    });
  }

  private setEndState(delay: number) {
    this.nextIdleTime = serverTime() + delay;
    this.after("end", delay + TIME.nextCast, () => this.setState(IDLE));
    this.setState(END);
  }

  exit() {
    for (const moment of this.timers.keys()) this.cancelTimer(moment);
    ModelManager.FishAutoModel.setHeroState();
    this.reward.exit();
    this.qte.exit();
    this.state.reset();
  }
}

function rodButtonPage(phase: FishingPhase, kind: FishingShouGanState) {
  if (phase === IDLE || phase === END) return "cast";
  if (phase === BITE_BAIT || phase === BITE_BAIT_ZHENG_ZHA) return "strike";
  return kind === QTE ? "loosen" : "wait";
}
