/*
 * Counts look-ups of file names and constructions of UI components by replacing the function
 * concerned with one that counts a key and then calls the former function. Counting starts when
 * the `check_` method is called. The sorted lists are snapshots, which change only when `sortList`
 * runs again.
 */
import { UIComponent } from "#uikit";
import { AssetUtil } from "./Utils/AssetUtil";

interface Count {
  key: string;
  value: number;
}

/** Counts frequent operations. Developers turn this on in the console. */
export class TestManager {
  /** Look-ups of file names, by path. */
  static readonly FileTimeMap = new Map<string, number>();
  /** Built UI components, by URL. */
  static readonly UiKitTimeMap = new Map<string, number>();
  static SortFileMap: Count[] = [];
  static SortUiKitMap: Count[] = [];

  /** @published */
  static check_getFileMd5() {
    // Can be called without its class later, because it refers to `AssetUtil` by name instead of
    // using `this`.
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

  static sortList() {
    TestManager.SortFileMap = sorted(TestManager.FileTimeMap);
    TestManager.SortUiKitMap = sorted(TestManager.UiKitTimeMap);
  }
}

const count = (counts: Map<string, number>, key: string) => counts.set(key, (counts.get(key) ?? 0) + 1);

/**
 * Ascending, so the most frequent keys are at the end.
 */
const sorted = (counts: Map<string, number>): Count[] =>
  [...counts].map(([key, value]) => ({ key, value })).sort((a, b) => a.value - b.value);
