/*
 * Static helpers for the screen size, clipboard, debounced calls, identifiers and text downloads.
 * Their shared state is a map of pending calls by key and a counter.
 */
import { type ScheduleHandle, Scheduler } from "#core";
import { host } from "#host";
import { LoginDesc } from "#login";
import { UIRoot } from "#uikit";
import { RollTips } from "../UI/RollTips";

declare global {
  interface PublishedClasses {
    GlobalUtil: typeof GlobalUtil;
  }
}

export class GlobalUtil {
  private static delayed = new Map<string, ScheduleHandle>();
  private static lastUuid = 0;

  /** In UI units. The height depends on the device. */
  static get display() {
    const { stage } = UIRoot.instance;
    return { width: stage.designWidth, height: Math.ceil(stage.height) };
  }

  static async copyTextToClipboard(text: string, callback?: () => void) {
    if (await host.copyText(text)) callback?.();
    else RollTips.show(LoginDesc.login_notCopied);
  }

  /** Debounces. `delay`: in seconds. */
  static delayCallOnce(key: string, callback: () => void, owner?: unknown, delay = 0.1) {
    // The last call wins with its callback, owner and delay, and the wait starts again.
    Scheduler.unschedule(GlobalUtil.delayed.get(key));
    const handle = Scheduler.scheduleOnce(delay, () => {
      // Deleted before the callback runs, so that a callback which schedules the same key again
      // keeps its new handle in the map.
      GlobalUtil.delayed.delete(key);
      callback.call(owner);
    });
    GlobalUtil.delayed.set(key, handle);
  }

  /**
   * Unique only within one run: the count starts at `uuid_1`.
   */
  static getNewUuid() {
    return `uuid_${++GlobalUtil.lastUuid}`;
  }

  /** For tools in a browser. */
  static download(fileName: string, text: string) {
    const link = document.createElement("a");
    link.href = `data:text/plain;charset=utf-8,${encodeURIComponent(text)}`;
    link.download = fileName;
    link.click();
  }
}
