/*
 * Writes one label on setup and rewrites it through the same method, `chapter_id_changed`, which
 * reads the chapter from the model instead of taking it as an argument.
 */
import { binderOf, DynamicConfigData, MathUtil, ModelManager } from "#game";

declare global {
  interface Binders {
    HangUpSpeed: HangUpSpeed;
  }
}

/** Idle income of the current chapter, in gold per minute. */
export class HangUpSpeed extends binderOf("UIPublic/HangUpSpeed") {
  override _initUI() {
    this.chapter_id_changed();
  }

  chapter_id_changed() {
    const { ChapterModel } = ModelManager;
    const rate = ChapterModel.getChapterCoinIncome(ChapterModel.ChapterId);
    this.ui.txt_speed.text = MathUtil.toShortBigStr(rate) + DynamicConfigData.Desc.chapter_min;
  }
}
