import { reportError, runSafely } from "#engine";
import { host, setHost, setStorage, storage } from "#host";

/** The whole record's key in the host's own storage. */
const SAVE_KEY = "qwmx_cache";
const SAVE_DELAY = 2000;

/** What a host with a storage of its own puts on the global object. */
interface HostStorage {
  sdkGetStorage?(key: string, answer: (text?: string | null) => void): void;
  sdkSetStorage?(key: string, text: string): void;
}

/**
 * Local settings on hosts whose own storage outlives the page's: one record there holds them all. Until the host has
 * answered with it, the page's storage is read.
 */
export class SdkStorageUtil {
  /** Null where a key was removed before the host had answered with its record, which may hold it too. */
  private static record: Record<string, string | null> = {};
  private static isReady = false;
  private static saving?: ReturnType<typeof setTimeout>;

  /** Done when the host has answered, or has no storage: who reads before may take the device for a new one. */
  static init() {
    const page = storage;
    const { restart } = host;
    const answered = new Promise<void>((resolve) => SdkStorageUtil.doRead(resolve));
    setHost({
      ...host,
      restart() {
        // The next start reads what this one has changed last, as the server that the player moves to.
        SdkStorageUtil.flush(true);
        restart();
      },
    });
    setStorage({
      getItem(key) {
        const { isReady, record } = SdkStorageUtil;
        return isReady ? (record[key] ?? null) : page.getItem(key);
      },
      setItem(key, value) {
        const { record } = SdkStorageUtil;
        const text = String(value);
        if (record[key] !== text) {
          record[key] = text;
          SdkStorageUtil.flush();
        }
        runSafely("the page's storage is closed", () => page.setItem(key, text));
      },
      removeItem(key) {
        const { record } = SdkStorageUtil;
        if (SdkStorageUtil.isReady) delete record[key];
        else record[key] = null;
        SdkStorageUtil.flush();
        page.removeItem(key);
      },
    });
    return answered;
  }

  /** A burst of changes is saved once, after its last one. */
  static flush(now = false) {
    clearTimeout(SdkStorageUtil.saving);
    if (now) SdkStorageUtil.doSave();
    else SdkStorageUtil.saving = setTimeout(() => SdkStorageUtil.doSave(), SAVE_DELAY);
  }

  static doSave() {
    if (!SdkStorageUtil.isReady) return SdkStorageUtil.doRead();
    hostStorage.sdkSetStorage?.(SAVE_KEY, JSON.stringify(SdkStorageUtil.record));
  }

  /** What was written before the host answered counts more than what it had kept. */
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

const hostStorage = globalThis as HostStorage;

function parse(text: string | null | undefined): Record<string, string> {
  try {
    const record = JSON.parse(text || "{}");
    return typeof record === "object" && record ? record : {};
  } catch (error) {
    reportError("the host's storage can't be read and starts anew", error);
    return {};
  }
}
