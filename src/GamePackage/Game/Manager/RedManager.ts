import { FileCacheManager, type ScheduleHandle, Scheduler } from "#core";
import { runSafely } from "#engine";
import type { UIObject } from "#uikit";
import { RedConst, type RedKey } from "../Consts/RedConst";
import { DateUtil } from "../Utils/DateUtil";
import { RedUpdateManager } from "./RedUpdateManager";

declare global {
  interface RedDots {
    /** What the log shows when nothing else is asked for. */
    V_CardCategory0: true;
  }
}

/** What shows a red dot on the screen; its picture is changed for what is only new. */
export type RedMarker = Pick<UIObject, "setVisible" | "isDisposed"> & { icon?: string };

const DOT = "ui://UIPublic/badge";
const SEAL = "ui://UIPublic/badgeNew";

/** How many changes one tick applies; more when many wait. */
const perTick = 50;
const perBusyTick = 100;

/**
 * The tree of red dots. Features publish a flag for each key; a parent is lit while one of its children is,
 * and screens hang markers on keys. Changes wait in a queue, so that a burst of them is spread over frames.
 *
 * A dot means that something is free or finished now. What is only new is published by `updateNews`: then the same
 * markers, up to the home screen, show the seal 新 unless something waits there too.
 */
export class RedManager {
  /** The flags as published, whether or not their module is open. */
  static _tipsValue: { [key in RedKey]?: boolean } = {};
  /** Keys of modules that are not open stay dark. The module gate sets this at start. */
  static isModuleOpen: (moduleId: number) => boolean = () => true;

  private static children = new Map<RedKey, readonly RedKey[]>();
  private static parents = new Map<RedKey, Set<RedKey>>();
  private static moduleOf = new Map<RedKey, number>();
  private static markers = new Map<RedKey, Set<RedMarker>>();
  private static keyOf = new WeakMap<RedMarker, RedKey>();
  /** Keys that are lit by news, and those whose markers show the seal. */
  private static news = new Set<RedKey>();
  private static sealed = new Set<RedKey>();
  /** The flags that wait to be applied, oldest first. */
  private static waiting = new Map<RedKey, boolean>();
  private static timer?: ScheduleHandle;

  static start() {
    const { tipsMapList, midMap } = RedConst;
    for (const parent of keysOf(tipsMapList)) RedManager.adopt(parent, tipsMapList[parent]!);
    for (const key of keysOf(midMap)) RedManager.moduleOf.set(key, midMap[key]!);
    RedUpdateManager.startRedCheck();
  }

  static clear() {
    RedManager._tipsValue = {};
    RedManager.children.clear();
    RedManager.parents.clear();
    RedManager.moduleOf.clear();
    RedManager.markers.clear();
    RedManager.keyOf = new WeakMap();
    RedManager.news.clear();
    RedManager.sealed.clear();
    RedManager.waiting.clear();
    RedManager.stop();
    RedUpdateManager.clear();
  }

  static updateValue(key: RedKey, value: unknown) {
    RedManager.publish(key, Boolean(value), RedManager.news.delete(key));
  }

  /** Something is new, and the player hasn't looked yet. */
  static updateNews(key: RedKey, isNew: boolean) {
    const isNews = isNew && !RedManager.news.has(key);
    if (isNew) RedManager.news.add(key);
    RedManager.publish(key, isNew, isNews);
  }

  /** Whether the key is lit; parents are up to date before their markers are. */
  static getTips(key: RedKey | "") {
    return key !== "" && Boolean(RedManager._tipsValue[key]) && RedManager.isOpen(key);
  }

  /** Hangs a marker on a key, or with an empty key takes it off and hides it. */
  static register(key: RedKey | "" | undefined, marker: RedMarker | null | undefined, moduleId?: number) {
    if (!marker) {
      console.warn("can`t register red Point Event with null Object");
      return;
    }
    const before = RedManager.keyOf.get(marker);
    if (before) RedManager.markers.get(before)?.delete(marker);
    if (!key) {
      RedManager.keyOf.delete(marker);
      marker.setVisible(false);
      return;
    }
    RedManager.keyOf.set(marker, key);
    getOrAdd(RedManager.markers, key, () => new Set()).add(marker);
    if (moduleId) RedManager.setModule(key, moduleId);
    RedManager.showMarkers(key);
  }

  /** Gives a parent its children in place of those it had. */
  static addMap(key: RedKey, children: readonly RedKey[]) {
    RedManager.removeMap(key);
    RedManager.adopt(key, children);
    RedManager.updateValue(key, children.some(RedManager.getTips));
  }

  /** The key goes dark and stays a child of its own parents. */
  static removeMap(key: RedKey) {
    RedManager.updateValue(key, false);
    for (const child of RedManager.children.get(key) ?? []) RedManager.parents.get(child)?.delete(key);
    RedManager.children.delete(key);
  }

  /** The key goes dark with all below it: nothing of its feature can be done any more. */
  static putOut(key: RedKey) {
    RedManager.updateValue(key, false);
    for (const child of RedManager.children.get(key) ?? []) RedManager.putOut(child);
  }

  /** Dark as long as the module is shut, whatever is published. */
  static setModule(key: RedKey, moduleId: number) {
    RedManager.moduleOf.set(key, moduleId);
  }

  /** The module has opened, or been closed: its dots show it from the next frame on. */
  static openModuleTips(moduleId: number) {
    const keys = [...RedManager.moduleOf.keys()].filter((key) => RedManager.moduleOf.get(key) === moduleId);
    if (keys.length === 0) return;
    Scheduler.scheduleNextFrame(() => {
      for (const key of keys) {
        // A flag that still waits is newer.
        RedManager.publish(key, RedManager.waiting.get(key) ?? Boolean(RedManager._tipsValue[key]), true);
        if (RedManager.children.has(key)) RedManager.updateParent(key);
      }
    });
  }

  /** Lights a key once a day; with `clear`, for the screen that the player came to see, it is done for today. */
  static checkDayRed(key: RedKey, clear = false) {
    const today = String(DateUtil.getOppostieDays());
    if (FileCacheManager.getStringForKey(key, "") === today) return;
    if (clear) FileCacheManager.setStringForKey(key, today);
    RedManager.updateValue(key, !clear);
  }

  /** Tells of a key's news until its screen has called `checkDayRed` with `clear`, then never again. */
  static checkOnceRed(key: RedKey) {
    if (FileCacheManager.getStringForKey(key, "") === "") RedManager.updateNews(key, true);
  }

  /** Writes a key and all below it to the log. */
  static printDebug(key: RedKey = "V_CardCategory0", indent = "") {
    console.log(`${indent}${key}: ${RedManager.getTips(key)}`);
    for (const child of RedManager.children.get(key) ?? []) RedManager.printDebug(child, `${indent}  `);
  }

  private static adopt(parent: RedKey, children: readonly RedKey[]) {
    RedManager.children.set(parent, children);
    for (const child of children) getOrAdd(RedManager.parents, child, () => new Set()).add(parent);
  }

  private static isOpen(key: RedKey) {
    const moduleId = RedManager.moduleOf.get(key);
    return moduleId === undefined || RedManager.isModuleOpen(moduleId);
  }

  /** Whether all that lights the key is news. */
  private static isOnlyNews(key: RedKey): boolean {
    const lit = (RedManager.children.get(key) ?? []).filter(RedManager.getTips);
    return lit.length > 0 ? lit.every(RedManager.isOnlyNews) : RedManager.news.has(key);
  }

  /** Queues a flag unless it changes nothing; `refresh` queues it all the same. */
  private static publish(key: RedKey, value: boolean, refresh = false) {
    const { waiting, _tipsValue } = RedManager;
    if (!waiting.has(key)) {
      const isNews = key in _tipsValue ? refresh || _tipsValue[key] !== value : value;
      if (!isNews) return;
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
      runSafely(`the red dot of ${key} failed`, () => RedManager.apply(key, value));
    }
    RedManager.stop();
  }

  private static apply(key: RedKey, value: boolean) {
    RedManager._tipsValue[key] = value;
    if (RedManager.isOnlyNews(key)) RedManager.sealed.add(key);
    else RedManager.sealed.delete(key);
    RedManager.showMarkers(key);
    for (const parent of RedManager.parents.get(key) ?? []) RedManager.updateParent(parent);
  }

  private static updateParent(parent: RedKey) {
    const value = RedManager.children.get(parent)?.some(RedManager.getTips) ?? false;
    const hasTurned = value && RedManager.isOnlyNews(parent) !== RedManager.sealed.has(parent);
    RedManager.publish(parent, value, hasTurned);
    RedManager._tipsValue[parent] = value;
  }

  private static showMarkers(key: RedKey) {
    const markers = RedManager.markers.get(key);
    if (!markers) return;
    const visible = RedManager.getTips(key);
    const isSealed = RedManager.sealed.has(key);
    for (const marker of markers) {
      if (marker.isDisposed) {
        markers.delete(marker);
        continue;
      }
      if (visible && isSealed !== (marker.icon === SEAL)) marker.icon = isSealed ? SEAL : DOT;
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
