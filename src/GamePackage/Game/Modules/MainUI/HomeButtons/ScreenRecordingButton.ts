/*
 * Starts and stops a screen recording with one button, whose text is the running time, and hands
 * over the video at the end. A tap and the recorder's limit both finish in `offerVideo`.
 */
import {
  binderOf,
  DynamicConfigData,
  GMethodUtil,
  ModelManager,
  RecordUtil,
  RollTips,
  TaskState,
  TimeLib,
} from "#game";

/** Shorter recordings can't be shared. */
const MIN_SECONDS = 10;
/** Row of `t_Douyin` with the reward for sharing. */
const REWARD = 4;

export class ScreenRecordingButton extends binderOf("MainUI/RecordButton") {
  override _initOnce() {
    this.ui.btn.addClickListener(() => this.tapped());
    this.showTitle();
    // Passes the same callbacks as `startRecord` below, so this button also reacts to a recording
    // it didn't start itself.
    RecordUtil.instance.followRecord(this.showTime, this.onLimit);
  }

  showOffer() {
    const { DouyinModel } = ModelManager;
    this.view.visible = DouyinModel.getRecordIsOpen();
    if (!this.view.visible) return;
    const { tip, txt_reward } = this.ui;
    const [{ code, amount }] = DynamicConfigData.t_Douyin[REWARD].reward;
    // The reward is advertised until it has been claimed.
    tip.visible = txt_reward.visible = DouyinModel.getRecordStatus() !== TaskState.Claimed;
    txt_reward.text = `+${amount}${GMethodUtil.getRichTextItemImgStr1(code, -5)}`;
  }

  private tapped() {
    const recorder = RecordUtil.instance;
    // Read before stopping, so that the length is known even if the recorder resets it. Zero means
    // that nothing is being recorded.
    const { recordTime } = recorder;
    if (recordTime === 0) return recorder.startRecord(undefined, this.showTime, this.onLimit);
    recorder.stopRecord();
    this.offerVideo(recorder, recordTime);
  }

  private offerVideo(recorder: RecordUtil, seconds: number) {
    this.showTitle();
    // 9 seconds give just a tip; from 10 on, the video is passed on.
    if (seconds < MIN_SECONDS) RollTips.show(DynamicConfigData.Desc.DyRecord_tip);
    else recorder.onVideoEnd();
  }

  private readonly showTime = (seconds: number) => this.showTitle(TimeLib.formatTime(seconds));

  private readonly onLimit = () => this.offerVideo(RecordUtil.instance, RecordUtil.instance.recordTime);

  private showTitle(title = DynamicConfigData.Desc.DyRecord_title) {
    this.ui.btn.text = title;
  }
}
