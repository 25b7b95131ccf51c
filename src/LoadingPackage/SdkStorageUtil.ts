import { reportError, runSafely } from "#engine";
import { guarded, host, setHost, setStorage, storage } from "#host";

const SAVE_KEY = "qwmx_cache";
const SAVE_DELAY = 2000;

/** Global functions of the host app. */
interface HostStorage {
  sdkGetStorage?(key: string, answer: (text?: string | null) => void): void;
  sdkSetStorage?(key: string, text: string): void;
}

/**
 * Local settings on hosts whose own storage lasts longer than the page's local storage. All of them are stored there as
 * one record. Until the host has delivered it, settings are read from local storage.
 */
export class SdkStorageUtil {
  /** Null marks a key that was removed before the host delivered its stored settings, which may still contain it. */
  private static record: Record<string, string | null> = {};
  private static isReady = false;
  private static saveTimer?: ReturnType<typeof setTimeout>;

  /**
   * Resolves when the host has delivered the stored settings, or has no storage. Reading settings earlier may make a
   * known device look new.
   */
  static init() {
    const pageStorage = storage;
    const { restart } = host;
    const answered = new Promise<void>((resolve) => SdkStorageUtil.doRead(resolve));
    setHost({
      ...host,
      restart() {
        // The next start needs the latest changes, such as the server that the player has chosen.
        SdkStorageUtil.flush(true);
        restart();
      },
    });
    setStorage({
      getItem(key) {
        const { isReady, record } = SdkStorageUtil;
        return isReady ? (record[key] ?? null) : pageStorage.getItem(key);
      },
      setItem(key, value) {
        const { record } = SdkStorageUtil;
        const text = String(value);
        if (record[key] !== text) {
          record[key] = text;
          SdkStorageUtil.flush();
        }
        runSafely("the page's storage is closed", () => pageStorage.setItem(key, text));
      },
      removeItem(key) {
        const { record } = SdkStorageUtil;
        if (SdkStorageUtil.isReady) delete record[key];
        else record[key] = null;
        SdkStorageUtil.flush();
        pageStorage.removeItem(key);
      },
    });
    return answered;
  }

  /** Several changes in a row are saved together. */
  static flush(now = false) {
    clearTimeout(SdkStorageUtil.saveTimer);
    if (now) SdkStorageUtil.doSave();
    else SdkStorageUtil.saveTimer = setTimeout(() => SdkStorageUtil.doSave(), SAVE_DELAY);
  }

  static doSave() {
    if (!SdkStorageUtil.isReady) return SdkStorageUtil.doRead();
    hostStorage.sdkSetStorage?.(SAVE_KEY, JSON.stringify(SdkStorageUtil.record));
  }

  /** Values written in the meantime take precedence. */
  static doRead(onAnswer?: () => void) {
    if (!hostStorage.sdkGetStorage) return onAnswer?.();
    hostStorage.sdkGetStorage(SAVE_KEY, (text) => {
      onAnswer?.();
      if (SdkStorageUtil.isReady) return;
      const written = Object.entries(SdkStorageUtil.record);
      const record = { ...parse(text), ...SdkStorageUtil.record };
      for (const [key, value] of written) if (value === null) delete record[key];
      SdkStorageUtil.record = record;
      SdkStorageUtil.isReady = true;
      if (written.length > 0) SdkStorageUtil.flush(true);
    });
  }
}

const hostStorage = guarded(globalThis as HostStorage);

function parse(text: string | null | undefined): Record<string, string> {
  try {
    const record = JSON.parse(text || "{}");
    return typeof record === "object" && record ? record : {};
  } catch (error) {
    reportError("the host's storage can't be read and starts anew", error);
    return {};
  }
}
