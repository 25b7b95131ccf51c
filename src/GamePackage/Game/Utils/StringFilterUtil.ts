import { strFromU8, unzipSync } from "fflate";
import { DownloadManager } from "#core";
import { runSafely } from "#engine";
import { WordFilter } from "./WordFilter";

/** Until the list of forbidden words is loaded, every text is allowed. */
export class StringFilterUtil {
  private static filter?: WordFilter;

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

  /** A zip archive with one word per line. A broken one is ignored. */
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
