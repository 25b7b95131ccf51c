import { Dispatcher } from "#core";
import { type GameRecorder, type Guarded, guarded, host, type ShareMessage } from "#host";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { Alert } from "../Manager/Alert";
import { RollTips } from "../UI/RollTips";

declare global {
  interface EventNames {
    recording_shared: [];
  }
}

type Callback = () => void;

/** Share channel for links to the game, by host app. */
const channels: Record<string, string> = { Douyin: "invite", Toutiao: "article" };

/** Records the game with the host app's screen recorder, and shares the video. */
export class RecordUtil {
  private static own?: RecordUtil;
  /** Maximum length of a recording, in seconds. */
  readonly totalRecord = 300;
  /** Whole seconds recorded so far; 0 while not recording. */
  recordTime = 0;
  private videoPath = "";
  private recorder?: Guarded<GameRecorder>;
  /** Goes on during a new login, as the recording does. */
  private timer?: ReturnType<typeof setInterval>;
  private listener: { onStart?: Callback; onSecond?(seconds: number): void; onLimit?: Callback } = {};

  static get instance() {
    RecordUtil.own ??= new RecordUtil();
    return RecordUtil.own;
  }

  startRecord(onStart?: Callback, onSecond?: (seconds: number) => void, onLimit?: Callback) {
    this.recorder ??= this.obtainRecorder();
    if (!this.recorder) return onStart?.();
    this.listener = { onStart, onSecond, onLimit };
    this.recorder.start({ duration: this.totalRecord });
  }

  /** Replaces the callbacks of a running recording, because a new login has replaced the home screen. */
  followRecord(onSecond: (seconds: number) => void, onLimit: Callback) {
    if (this.recordTime > 0) this.listener = { onSecond, onLimit };
  }

  stopRecord(callback?: Callback) {
    this.listener = {};
    // The app may never report the end.
    this.stopCounting();
    this.recordTime = 0;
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
      Dispatcher.dispatchEvent("recording_shared");
      RollTips.show(DynamicConfigData.Desc.DyRecord_share);
    };
    this.shareRecordVideo("", this.videoPath, reward, (error) =>
      console.warn("the recording could not be shared", error),
    );
  }

  shareRecordVideo(
    title: string,
    videoPath: string,
    success: Callback,
    fail: (error?: unknown) => void = () => {},
  ) {
    const { platform, appName } = host.app?.getSystemInfoSync?.() ?? {};
    // On iOS, Toutiao reports a failure even if the player has shared the video.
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
    const channel = channels[host.app?.getSystemInfoSync?.()?.appName ?? ""] ?? "";
    share({ title, imageUrl, channel }, done, done);
  }

  private command(name: "stop" | "pause" | "resume", callback?: Callback) {
    if (!this.recorder) return console.log(`can't ${name} the recording: none was started`);
    this.recorder[name]();
    callback?.();
  }

  private obtainRecorder() {
    const own = host.app?.getGameRecorderManager?.();
    const recorder = own && guarded(own);
    recorder?.onStart(() => {
      this.recordTime = 0;
      // Otherwise the former video would be shared if the app doesn't report this one's end.
      this.videoPath = "";
      this.count();
      this.listener.onStart?.();
    });
    recorder?.onResume(() => this.count());
    recorder?.onPause(() => this.stopCounting());
    recorder?.onStop(({ videoPath }) => {
      this.stopCounting();
      this.videoPath = videoPath;
      this.end();
      this.recordTime = 0;
    });
    recorder?.onError((error) => console.warn("the screen recorder reported an error", error));
    return recorder;
  }

  private count() {
    this.stopCounting();
    this.timer = setInterval(() => {
      this.recordTime++;
      this.listener.onSecond?.(this.recordTime);
      if (this.recordTime === this.totalRecord) this.end();
    }, 1000);
  }

  /** The recording has ended by itself, usually at its maximum length. Silent after `stopRecord`. */
  private end() {
    const { onLimit } = this.listener;
    this.listener = {};
    onLimit?.();
  }

  private stopCounting() {
    clearInterval(this.timer);
  }
}

function share(message: ShareMessage, success: Callback, fail?: (error?: unknown) => void) {
  host.app?.shareAppMessage?.({ ...message, success, fail });
}
