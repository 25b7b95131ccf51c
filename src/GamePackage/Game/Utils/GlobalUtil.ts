import { type ScheduleHandle, Scheduler } from "#core";
import { host } from "#host";
import { UIRoot } from "#uikit";

declare global {
  interface PublishedClasses {
    GlobalUtil: typeof GlobalUtil;
  }
}

/** What any screen may need of the device and of time. */
export class GlobalUtil {
  private static delayed = new Map<string, ScheduleHandle>();
  private static lastUuid = 0;

  /** The screen in UI units; its height follows the device. */
  static get display() {
    const { stage } = UIRoot.instance;
    return { width: stage.designWidth, height: Math.ceil(stage.height) };
  }

  /** Calls back once the text is on the clipboard. */
  static async copyTextToClipboard(text: string, callback?: () => void) {
    if (await host.copyText(text)) callback?.();
    else console.warn("the device did not take the text");
  }

  /** Runs a function once, so many seconds after the last call with its key. */
  static delayCallOnce(key: string, callback: () => void, owner?: unknown, delay = 0.1) {
    Scheduler.unschedule(GlobalUtil.delayed.get(key));
    const handle = Scheduler.scheduleOnce(delay, () => {
      GlobalUtil.delayed.delete(key);
      callback.call(owner);
    });
    GlobalUtil.delayed.set(key, handle);
  }

  /** Names a bound component among the owners of event handlers. */
  static getNewUuid() {
    return `uuid_${++GlobalUtil.lastUuid}`;
  }

  /** For tools in a browser: offers a text as a file. */
  static download(fileName: string, text: string) {
    const link = document.createElement("a");
    link.href = `data:text/plain;charset=utf-8,${encodeURIComponent(text)}`;
    link.download = fileName;
    link.click();
  }
}
