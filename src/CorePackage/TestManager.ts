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
  /** How often each file's name was looked up. */
  static readonly FileTimeMap = new Map<string, number>();
  /** How often each UI component was built. */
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

  /** Sorts the counts of looked-up file names and of built UI components, the lowest first. */
  static sortList() {
    TestManager.SortFileMap = sorted(TestManager.FileTimeMap);
    TestManager.SortUiKitMap = sorted(TestManager.UiKitTimeMap);
  }
}

const count = (counts: Map<string, number>, key: string) => counts.set(key, (counts.get(key) ?? 0) + 1);

const sorted = (counts: Map<string, number>): Count[] =>
  [...counts].map(([key, value]) => ({ key, value })).sort((a, b) => a.value - b.value);
