import { getFileCache, later, published } from "#engine";
import { AssetUtil } from "../Utils/AssetUtil";

/** Seconds between two deletions, so that the game doesn't stutter. */
const PAUSE = 0.1;

/** Deletes downloaded files of earlier versions from the device. */
export class AssetFileCacheManager {
  /** Set to true when the main screen is open. */
  static isCanClear = false;
  private static isRunning = false;

  /** Called after each login. */
  static start() {
    const files = getFileCache();
    if (!files || AssetFileCacheManager.isRunning) return;
    AssetFileCacheManager.isRunning = true;
    AssetFileCacheManager.removeNext(files.addresses().filter(isOld), 0);
  }

  private static removeNext(old: readonly string[], removed: number) {
    later(PAUSE, () => {
      const waits = !AssetFileCacheManager.isCanClear;
      if (!waits && removed === old.length) {
        AssetFileCacheManager.isRunning = false;
        return console.log("旧缓存资源删除检测完毕, 删除数量：", removed);
      }
      if (!waits) getFileCache()?.remove(old[removed]!);
      AssetFileCacheManager.removeNext(old, waits ? removed : removed + 1);
    });
  }
}

function isOld(address: string) {
  const { reverseFileMd5Map, fileListMd5, fontVersion } = published("LoadingConfig") ?? {};
  if (!reverseFileMd5Map) return false;
  const name = address.replace(AssetUtil.serverAddress, "");
  return (
    !reverseFileMd5Map.has(name) && !name.endsWith(fileListMd5!) && !name.endsWith(`.ttf?${fontVersion}`)
  );
}
