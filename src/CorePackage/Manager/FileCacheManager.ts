import { runSafely } from "#engine";
import { storage } from "#host";

/**
 * Stores small values on the device. By default they belong to the current player; with `ofDevice` all players share
 * them; with `bareKey` the key is used without a prefix.
 */
export class FileCacheManager {
  /** The current player, set at login. `deviceId` is never set: values of the device have the owner 0. */
  static userid?: string | number;
  static deviceId?: string | number;

  static getIntForKey(key: string, fallback: number, ofDevice = false, bareKey = false) {
    const value = Number.parseInt(read(key, ofDevice, bareKey) ?? "", 10);
    return Number.isNaN(value) ? fallback : value;
  }

  static setIntForKey(key: string, value: number, ofDevice = false, bareKey = false) {
    write(key, "number", Math.floor(value), ofDevice, bareKey);
  }

  /** @published */
  static getFloatForKey(key: string, fallback: number, ofDevice = false, bareKey = false) {
    const text = read(key, ofDevice, bareKey);
    return text === null ? fallback : Number(text);
  }

  /** @published */
  static setFloatForKey(key: string, value: number, ofDevice = false, bareKey = false) {
    write(key, "number", value, ofDevice, bareKey);
  }

  static getBoolForKey(key: string, fallback: boolean, ofDevice = false, bareKey = false) {
    const text = read(key, ofDevice, bareKey);
    return text ? text === "true" : fallback;
  }

  static setBoolForKey(key: string, value: boolean, ofDevice = false, bareKey = false) {
    write(key, "boolean", value, ofDevice, bareKey);
  }

  static getStringForKey(key: string, fallback: string, ofDevice = false, bareKey = false) {
    return read(key, ofDevice, bareKey) || fallback;
  }

  static setStringForKey(key: string, value: string, ofDevice = false, bareKey = false) {
    write(key, "string", value, ofDevice, bareKey);
  }

  /** Needs the full key, as returned by `formatKey`. */
  static deleteValueForKey(key: string) {
    storage.removeItem(key);
  }

  static formatKey(key: string, ofDevice = false) {
    const owner = (!ofDevice && FileCacheManager.userid) || FileCacheManager.deviceId || 0;
    return `rq4_${owner}_${key}`;
  }
}

function read(key: string, ofDevice: boolean, bareKey: boolean) {
  return storage.getItem(bareKey ? key : FileCacheManager.formatKey(key, ofDevice));
}

/** Values often come from a server or a table, and a missing one must not be stored as the text "undefined". */
function write(key: string, kind: string, value: unknown, ofDevice: boolean, bareKey: boolean) {
  if (typeof value !== kind || Number.isNaN(value)) {
    console.log(`FileCacheManager: the value isn't a ${kind}, so it isn't stored`);
    return;
  }
  const fullKey = bareKey ? key : FileCacheManager.formatKey(key, ofDevice);
  runSafely(`"${fullKey}" can't be stored`, () => storage.setItem(fullKey, String(value)));
}
