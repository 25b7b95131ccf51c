import { getFileCache, isDelivered, ParcelReader } from "#engine";
import { AssetUtil } from "../Utils/AssetUtil";
import { FileCacheManager } from "./FileCacheManager";

/**
 * A parcel is a zip of many small files. If at most this fraction of its files is missing on the device, they are
 * downloaded individually. Updates rarely change more.
 */
const MAX_MISSING_SHARE = 1 / 4;

const keyOf = (path: string) => `parcel_${path}`;

/** Whether most files of a parcel (zip) are on the device, so that the rest is downloaded individually. */
export function isMostlyOnDevice(path: string) {
  const { parcels = new Map<string, string>(), serverAddress } = AssetUtil;
  const files = [...parcels].filter(([, parcel]) => parcel === path).map(([name]) => serverAddress + name);
  const missing = files.filter((address) => !isDelivered(address) && !getFileCache()?.has(address));
  return missing.length <= files.length * MAX_MISSING_SHARE;
}

/**
 * Returns the address that a parcel (a zip of several files) had before an update, because the browser may still have
 * the old parcel in its cache. Undefined if there is none, or if the device caches the parcel's files individually.
 */
export function earlierAddress(path: string) {
  if (getFileCache()) return undefined;
  const name = FileCacheManager.getStringForKey(keyOf(path), "", false, true);
  return name && name !== AssetUtil.getFileMd5(path) ? AssetUtil.serverAddress + name : undefined;
}

/** Returns a reader for parcels (zips). It unpacks only the files that the current version still uses. */
export const parcelReader = () =>
  new ParcelReader(AssetUtil.serverAddress, (name) => AssetUtil.parcels?.has(name) ?? false);

/**
 * Stores the current file name of a parcel (zip). An update gives the parcel another name, but under the old name the
 * browser's cached copy can still be read.
 */
export function rememberParcel(path: string) {
  FileCacheManager.setStringForKey(keyOf(path), AssetUtil.getFileMd5(path), false, true);
}
