/*
 * Registers the chapter windows, model, controller and binders with the game, and adds a home
 * screen button, a window that may be due and an unlock condition. All of this happens on import.
 * The callbacks read `ModelManager.ChapterModel` when they are called, so they go by the current
 * progress.
 */
import { StringUtil } from "#core";
import {
  addOpenCondition,
  DynamicConfigData,
  homeButtonOf,
  homeButtons,
  ModelManager,
  ModuleOpenConditionType,
  registerFeature,
  TaskConfiger,
  textOf,
  windowsDue,
} from "#game";
import { ChapterController, ChapterFailedView } from "./ChapterFailedView";
import { ChapterModel } from "./ChapterModel";
import { ChapterTransitionCom } from "./ChapterTransitionCom";
import { HangUpSpeed } from "./Idle/HangUpSpeed";
import { HangUpView } from "./Idle/HangUpView";
import { OfflineHangView } from "./Idle/OfflineHangView";
import { HangUpAdView, HangUpExView } from "./Idle/videoWindows";
import { WorldMapView } from "./WorldMapView";

/**
 * The global `Views` type is derived from this object, so a window added here is registered and
 * typed at once.
 */
const views = { HangUpView, OfflineHangView, HangUpAdView, HangUpExView, WorldMapView, ChapterFailedView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { ChapterModel },
  controllers: { ChapterController },
  views,
  binders: { HangUpSpeed, TransitionCom: ChapterTransitionCom },
});

/** Seconds of idle time up to which the treasure chest doesn't glow, and from which it is open. */
const CHEST = { empty: 600, full: 7200 };

function chestLook() {
  const idle = ModelManager.ChapterModel.getTotalOnlineTime();
  // Both bounds are inclusive: 600 seconds still give "animation2", 601 give "animation", and 7200
  // give "animation3".
  const animation = idle <= CHEST.empty ? "animation2" : idle >= CHEST.full ? "animation3" : "animation";
  return { figure: { path: "Spine/UI/guajilibao_texiao", animation } };
}

homeButtons.push(
  homeButtonOf("HangUp", "MainUI_HangUp", {
    redType: "HangUp_Ad",
    checkShowFunc: () => ModelManager.ChapterModel.showMainUIButton,
    style: chestLook,
  }),
);

windowsDue.push(() => ModelManager.ChapterModel.isOfflineIncomeDue);

addOpenCondition(ModuleOpenConditionType.Chapter, {
  reached: () => ModelManager.ChapterModel.ChapterMaxId,
  describe(chapter) {
    // If the table or the chapter is missing, the text is formatted with an empty name, and
    // `getChapterDesc` isn't called.
    const isKnown = DynamicConfigData.t_Chapter?.[chapter];
    return StringUtil.format(textOf("moduleOpen_tips3"), isKnown ? TaskConfiger.getChapterDesc(chapter) : "");
  },
  mustExceed: true,
});
