import { type ScheduleHandle, Scheduler } from "#core";
import { type GameRecorder, host, type ShareMessage } from "#host";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { Alert } from "../Manager/Alert";
import { RollTips } from "../UI/RollTips";

type Callback = () => void;

/** How each of the host's apps wants a link to the game shared. */
const channels: Record<string, string> = { Douyin: "invite", Toutiao: "article" };

/** The host app's recorder, and the way from there to those who like to watch. */
export class RecordUtil {
  private static own?: RecordUtil;
  /** The longest recording, in seconds. */
  readonly totalRecord = 300;
  /** Whole seconds of the recording that runs; 0 while none does. */
  recordTime = 0;
  private videoPath = "";
  private recorder?: GameRecorder;
  private timer?: ScheduleHandle;
  private listener: { onStart?: Callback; onSecond?(seconds: number): void; onLimit?: Callback } = {};

  static get instance() {
    RecordUtil.own ??= new RecordUtil();
    return RecordUtil.own;
  }

  /** Without a recorder the start is told all the same, and nothing is recorded. */
  startRecord(onStart?: Callback, onSecond?: (seconds: number) => void, onLimit?: Callback) {
    this.recorder ??= this.obtainRecorder();
    if (!this.recorder) return onStart?.();
    this.listener = { onStart, onSecond, onLimit };
    this.recorder.start({ duration: this.totalRecord });
  }

  stopRecord(callback?: Callback) {
    this.listener = {};
    this.command("stop", callback);
  }

  /** @published */
  pauseRecord(callback?: Callback) {
    this.command("pause", callback);
  }

  /** @published */
  resumeRecord(callback?: Callback) {
    this.command("resume", callback);
  }

  /** @published */
  getVideoPath() {
    return this.videoPath;
  }

  /** Asks whether others may see what has been recorded. */
  onVideoEnd() {
    Alert.show({
      text: DynamicConfigData.Desc.DyRecord_tip1,
      type: "yes_no",
      align: "center",
      onYes: () => this.ShareVideo(),
    });
  }

  ShareVideo() {
    const reward = () => {
      ModelManager.DouyinModel.reqGetWardByRecord();
      RollTips.show(DynamicConfigData.Desc.DyRecord_share);
    };
    this.shareRecordVideo("", this.videoPath, reward, (error) => console.warn("video not shared", error));
  }

  shareRecordVideo(
    title: string,
    videoPath: string,
    success: Callback,
    fail: (error?: unknown) => void = () => {},
  ) {
    const { platform, appName } = host.app?.getSystemInfoSync?.() ?? {};
    // There the app tells of a failure also when all went well.
    const isMistaken = platform === "ios" && appName === "Toutiao";
    const extra = { videoTopics: [], hashtag_list: [], videoPath, withVideoId: true };
    share({ title, channel: "video", extra }, success, isMistaken ? success : fail);
  }

  /** @published */
  shareAppFunc(title: string, imageUrl: string, success: Callback, fail?: Callback) {
    share({ title, imageUrl }, success, fail);
  }

  /** @published */
  onShareFunc(title: string, imageUrl: string, done: Callback) {
    const channel = channels[host.app?.getSystemInfoSync?.().appName ?? ""] ?? "";
    share({ title, imageUrl, channel }, done, done);
  }

  private command(name: "stop" | "pause" | "resume", callback?: Callback) {
    if (!this.recorder) return console.log(`no recording to ${name}`);
    this.recorder[name]();
    callback?.();
  }

  private obtainRecorder() {
    const recorder = host.app?.getGameRecorderManager?.();
    recorder?.onStart(() => {
      this.recordTime = 0;
      this.count();
      this.listener.onStart?.();
    });
    recorder?.onResume(() => this.count());
    recorder?.onPause(() => this.rest());
    recorder?.onStop(({ videoPath }) => {
      this.rest();
      this.videoPath = videoPath;
      this.end();
      this.recordTime = 0;
    });
    recorder?.onError((error) => console.warn("the recorder", error));
    return recorder;
  }

  private count() {
    this.rest();
    this.timer = Scheduler.schedule(() => {
      this.recordTime++;
      this.listener.onSecond?.(this.recordTime);
      if (this.recordTime === this.totalRecord) this.end();
    }, 1);
  }

  /** The recording ends by itself, as a rule at its longest. */
  private end() {
    const { onLimit } = this.listener;
    this.listener = {};
    onLimit?.();
  }

  private rest() {
    Scheduler.unschedule(this.timer);
  }
}

function share(message: ShareMessage, success: Callback, fail?: (error?: unknown) => void) {
  host.app?.shareAppMessage?.({ ...message, success, fail });
}
