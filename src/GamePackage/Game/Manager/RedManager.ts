import { FileCacheManager, type ScheduleHandle, Scheduler } from "#core";
import { runSafely } from "#engine";
import type { UIObject } from "#uikit";
import { RedConst, type RedKey } from "../Consts/RedConst";
import { DateUtil } from "../Utils/DateUtil";
import { RedUpdateManager } from "./RedUpdateManager";

declare global {
  interface RedDots {
    /** What `printDebug` logs by default. */
    V_CardCategory0: true;
  }
}

export type RedMarker = Pick<UIObject, "setVisible" | "isDisposed"> & { icon?: string };

const DOT = "ui://UIPublic/badge";
const NEW_BADGE = "ui://UIPublic/badgeNew";

/** Number of changes. */
const perTick = 50;
const perBusyTick = 100;

/**
 * The tree of red dots. Features publish a flag for each key. A parent is lit while one of its children is. Screens
 * register markers, which show the state of a key. Changes are queued, so that many at once are spread over several
 * frames. A red dot means that the player can do something now, such as claim a reward or pay for an upgrade, or has
 * something to read, such as a mail. Other things that are only new, such as an offer, are published with `updateNews`:
 * their markers show the badge 新 instead, up to the home screen, unless something else lights them too.
 */
export class RedManager {
  /** Unlike `getTips`, also true while the key's module is locked. */
  static _tipsValue: { [key in RedKey]?: boolean } = {};
  /** Set at the game's start. */
  static isModuleOpen: (moduleId: number) => boolean = () => true;

  private static children = new Map<RedKey, readonly RedKey[]>();
  private static parents = new Map<RedKey, Set<RedKey>>();
  private static moduleOf = new Map<RedKey, number>();
  private static markers = new Map<RedKey, Set<RedMarker>>();
  private static keys = new WeakMap<RedMarker, RedKey>();
  /** Keys that `updateNews` has lit since their last `updateValue`. */
  private static news = new Set<RedKey>();
  private static onlyNew = new Set<RedKey>();
  private static waiting = new Map<RedKey, boolean>();
  private static timer?: ScheduleHandle;

  static start() {
    const { tipsMapList, midMap } = RedConst;
    for (const parent of keysOf(tipsMapList)) RedManager.setChildren(parent, tipsMapList[parent]!);
    for (const key of keysOf(midMap)) RedManager.moduleOf.set(key, midMap[key]!);
    RedUpdateManager.startRedCheck();
  }

  static clear() {
    RedManager._tipsValue = {};
    RedManager.children.clear();
    RedManager.parents.clear();
    RedManager.moduleOf.clear();
    RedManager.markers.clear();
    RedManager.keys = new WeakMap();
    RedManager.news.clear();
    RedManager.onlyNew.clear();
    RedManager.waiting.clear();
    RedManager.stop();
    RedUpdateManager.clear();
  }

  static updateValue(key: RedKey, value: unknown) {
    RedManager.publish(key, Boolean(value), RedManager.news.delete(key));
  }

  /** Call it with false once the player has looked at what is new. */
  static updateNews(key: RedKey, isNew: boolean) {
    const refresh = isNew && !RedManager.news.has(key);
    if (isNew) RedManager.news.add(key);
    RedManager.publish(key, isNew, refresh);
  }

  /** A parent's value changes a moment before its markers do. */
  static getTips(key: RedKey | "") {
    return key !== "" && Boolean(RedManager._tipsValue[key]) && RedManager.isOpen(key);
  }

  /** Replaces the marker's previous key. An empty key hides the marker. */
  static register(key: RedKey | "" | undefined, marker: RedMarker | null | undefined, moduleId?: number) {
    if (!marker) {
      console.warn("can`t register red Point Event with null Object");
      return;
    }
    const before = RedManager.keys.get(marker);
    if (before) RedManager.markers.get(before)?.delete(marker);
    if (!key) {
      RedManager.keys.delete(marker);
      marker.setVisible(false);
      return;
    }
    RedManager.keys.set(marker, key);
    getOrAdd(RedManager.markers, key, () => new Set()).add(marker);
    if (moduleId) RedManager.setModule(key, moduleId);
    RedManager.showMarkers(key);
  }

  static keyOf(marker: RedMarker) {
    return RedManager.keys.get(marker);
  }

  static addMap(key: RedKey, children: readonly RedKey[]) {
    RedManager.removeMap(key);
    RedManager.setChildren(key, children);
    RedManager.updateValue(key, children.some(RedManager.getTips));
  }

  /** The key remains a child of its own parents. */
  static removeMap(key: RedKey) {
    RedManager.updateValue(key, false);
    for (const child of RedManager.children.get(key) ?? []) RedManager.parents.get(child)?.delete(key);
    RedManager.children.delete(key);
  }

  /** Called when an event has ended. */
  static turnOff(key: RedKey) {
    RedManager.updateValue(key, false);
    for (const child of RedManager.children.get(key) ?? []) RedManager.turnOff(child);
  }

  /** While the module is locked, the key counts as off. */
  static setModule(key: RedKey, moduleId: number) {
    RedManager.moduleOf.set(key, moduleId);
  }

  /** Call it when a module was unlocked or locked. */
  static openModuleTips(moduleId: number) {
    const keys = [...RedManager.moduleOf.keys()].filter((key) => RedManager.moduleOf.get(key) === moduleId);
    if (keys.length === 0) return;
    Scheduler.scheduleNextFrame(() => {
      for (const key of keys) {
        // A change that is still queued is newer than the applied one.
        RedManager.publish(key, RedManager.waiting.get(key) ?? Boolean(RedManager._tipsValue[key]), true);
        if (RedManager.children.has(key)) RedManager.updateParent(key);
      }
    });
  }

  /** Lit until the screen was opened today. The screen calls this with `clear`. */
  static checkDayRed(key: RedKey, clear = false) {
    const today = String(DateUtil.getOppostieDays());
    if (FileCacheManager.getStringForKey(key, "") === today) return;
    if (clear) FileCacheManager.setStringForKey(key, today);
    RedManager.updateValue(key, !clear);
  }

  /**
   * Shows the badge 新 (new) until the screen was opened for the first time. That screen must call `checkDayRed` with
   * `clear`.
   */
  static checkOnceRed(key: RedKey) {
    if (FileCacheManager.getStringForKey(key, "") === "") RedManager.updateNews(key, true);
  }

  static printDebug(key: RedKey = "V_CardCategory0", indent = "") {
    console.log(`${indent}${key}: ${RedManager.getTips(key)}`);
    for (const child of RedManager.children.get(key) ?? []) RedManager.printDebug(child, `${indent}  `);
  }

  private static setChildren(parent: RedKey, children: readonly RedKey[]) {
    RedManager.children.set(parent, children);
    for (const child of children) getOrAdd(RedManager.parents, child, () => new Set()).add(parent);
  }

  private static isOpen(key: RedKey) {
    const moduleId = RedManager.moduleOf.get(key);
    return moduleId === undefined || RedManager.isModuleOpen(moduleId);
  }

  private static isOnlyNew(key: RedKey): boolean {
    const lit = (RedManager.children.get(key) ?? []).filter(RedManager.getTips);
    return lit.length > 0 ? lit.every(RedManager.isOnlyNew) : RedManager.news.has(key);
  }

  /** With `refresh`, an unchanged value updates the markers too, for example because the module was unlocked. */
  private static publish(key: RedKey, value: boolean, refresh = false) {
    const { waiting, _tipsValue } = RedManager;
    if (!waiting.has(key)) {
      const isChanged = key in _tipsValue ? refresh || _tipsValue[key] !== value : value;
      if (!isChanged) return;
    }
    waiting.set(key, value);
    RedManager.timer ??= Scheduler.schedule(RedManager.handleValue, 0.01);
  }

  private static handleValue() {
    const { waiting } = RedManager;
    let left = waiting.size > perBusyTick ? perBusyTick : perTick;
    for (const [key, value] of waiting) {
      if (left-- === 0) return;
      waiting.delete(key);
      runSafely(`the red dot ${key} could not be updated`, () => RedManager.apply(key, value));
    }
    RedManager.stop();
  }

  private static apply(key: RedKey, value: boolean) {
    RedManager._tipsValue[key] = value;
    if (RedManager.isOnlyNew(key)) RedManager.onlyNew.add(key);
    else RedManager.onlyNew.delete(key);
    RedManager.showMarkers(key);
    for (const parent of RedManager.parents.get(key) ?? []) RedManager.updateParent(parent);
  }

  private static updateParent(parent: RedKey) {
    const value = RedManager.children.get(parent)?.some(RedManager.getTips) ?? false;
    const hasKindChanged = value && RedManager.isOnlyNew(parent) !== RedManager.onlyNew.has(parent);
    RedManager.publish(parent, value, hasKindChanged);
    RedManager._tipsValue[parent] = value;
  }

  private static showMarkers(key: RedKey) {
    const markers = RedManager.markers.get(key);
    if (!markers) return;
    const visible = RedManager.getTips(key);
    const isOnlyNew = RedManager.onlyNew.has(key);
    for (const marker of markers) {
      if (marker.isDisposed) {
        markers.delete(marker);
        continue;
      }
      if (visible && isOnlyNew !== (marker.icon === NEW_BADGE)) marker.icon = isOnlyNew ? NEW_BADGE : DOT;
      marker.setVisible(visible);
    }
  }

  private static stop() {
    Scheduler.unschedule(RedManager.timer);
    RedManager.timer = undefined;
  }
}

const keysOf = (map: { readonly [key in RedKey]?: unknown }) => Object.keys(map) as RedKey[];

function getOrAdd<Key, Value>(map: Map<Key, Value>, key: Key, make: () => Value): Value {
  const known = map.get(key);
  if (known !== undefined) return known;
  const value = make();
  map.set(key, value);
  return value;
}
