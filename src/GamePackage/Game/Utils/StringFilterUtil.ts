import { strFromU8, unzipSync } from "fflate";
import { DownloadManager } from "#core";
import { runSafely } from "#engine";
import { WordFilter } from "./WordFilter";

/** The game's own list of words that nobody may write. Until it is loaded every text passes. */
export class StringFilterUtil {
  private static filter?: WordFilter;

  /** Fetches the list, once. */
  static loadFilterData() {
    if (StringFilterUtil.filter) return;
    DownloadManager.addTask({
      path: "Filter/filter.bin",
      kind: "bytes",
      onDownloadComplete(_error, asset) {
        if (asset) StringFilterUtil.readFilterData(asset.content);
      },
    });
  }

  /** Takes the list as it is downloaded: an archive with one word a line. A broken one changes nothing. */
  static readFilterData(archive: Uint8Array) {
    runSafely("the word list could not be read", () => {
      const { "filter.data": data } = unzipSync(archive, { filter: ({ name }) => name === "filter.data" });
      if (data) StringFilterUtil.filter = new WordFilter(strFromU8(data).split("\r\n"));
    });
  }

  static filterString(text: string) {
    return StringFilterUtil.filter?.mask(text) ?? text;
  }
}
