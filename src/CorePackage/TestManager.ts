import { UIComponent } from "#uikit";
import { AssetUtil } from "./Utils/AssetUtil";

interface Count {
  key: string;
  value: number;
}

/**
 * Counts frequent operations, for developers. Counting is turned on in the console, and continues until the client
 * ends.
 */
export class TestManager {
  /** Look-ups of file names on the content server, by the file's path in the game. */
  static readonly FileTimeMap = new Map<string, number>();
  /** Built UI components, by URL. */
  static readonly UiKitTimeMap = new Map<string, number>();
  static SortFileMap: Count[] = [];
  static SortUiKitMap: Count[] = [];

  /** @published */
  static check_getFileMd5() {
    const { getFileMd5 } = AssetUtil;
    AssetUtil.getFileMd5 = (path) => {
      count(TestManager.FileTimeMap, path);
      return getFileMd5(path);
    };
  }

  /** @published */
  static check_UiKitCreate() {
    const { construct } = UIComponent.prototype;
    UIComponent.prototype.construct = function (...design) {
      count(TestManager.UiKitTimeMap, this.packageItem?.url ?? this.name);
      construct.apply(this, design);
    };
  }

  /** The lowest counts first. */
  static sortList() {
    TestManager.SortFileMap = sorted(TestManager.FileTimeMap);
    TestManager.SortUiKitMap = sorted(TestManager.UiKitTimeMap);
  }
}

const count = (counts: Map<string, number>, key: string) => counts.set(key, (counts.get(key) ?? 0) + 1);

const sorted = (counts: Map<string, number>): Count[] =>
  [...counts].map(([key, value]) => ({ key, value })).sort((a, b) => a.value - b.value);
