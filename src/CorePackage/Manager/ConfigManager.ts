import { type Archive, reportError, runSafely } from "#engine";
import { Scheduler } from "../Extends/Scheduler";
import { Dispatcher } from "../FMVC/Dispatcher";
import { StringUtil } from "../Utils/StringUtil";
import { DownloadManager, UNLIMITED_TRIES } from "./DownloadManager";
import { FIGHT_ARCHIVES, MAIN_ARCHIVES } from "./numberOfTableArchives";
import { readTable } from "./readTable";

type Table = Record<string, any>;
type TableCallback = (table: Table | undefined) => void;

/** Loads the game's design tables. They come in archives, and most tables are unpacked when they are first used. */
export class ConfigManager {
  /** All tables of `initConfig` are loaded. The event "Config_loadEnd" is sent when this becomes true. */
  static isLoadComplete = false;

  /** Needed soon after the start. Unpacked one after the other, to avoid a long frame. */
  static readonly unpackedEarly = [
    "t_item",
    "t_buff",
    "t_monster",
    "t_skill",
    "t_effect",
    "GuideConfig_module",
    "GuideConfig",
  ];

  private static readonly tables = new Map<string, Table | undefined>();
  private static readonly archives: Archive[] = [];
  private static readonly waiting = new Map<string, TableCallback[]>();

  /** Currently only the list of files to preload. */
  static loadFirstConfig(onLoaded: () => void) {
    ConfigManager.loadTables("firstConfig", onLoaded);
  }

  /** All except what `loadFirstConfig` loads. */
  static initConfig(name: string, onArchive: () => void, onComplete: () => void) {
    const fights: Uint8Array[] = [];
    let missing = MAIN_ARCHIVES + FIGHT_ARCHIVES;
    const count = () => {
      onArchive();
      if (--missing > 0) return;
      ConfigManager.tables.set("t_fight", readTable(joined(fights)));
      ConfigManager.complete();
      onComplete();
    };
    for (let n = 0; n < MAIN_ARCHIVES; n++) ConfigManager.loadTables(`${name}${n}`, count);
    for (let n = 0; n < FIGHT_ARCHIVES; n++)
      loadArchive(`fightConf${n}`, (archive) => {
        fights[n] = archive.read(`t_fight_${n}.json`)!;
        count();
      });
  }

  /** Undefined if no archive loaded so far contains the table. */
  static get(name: string): any {
    const { tables } = ConfigManager;
    const known = tables.get(name);
    if (known || tables.has(name)) return known;
    const bytes = ConfigManager.archives
      .find(({ names }) => names.includes(`${name}.json`))
      ?.read(`${name}.json`);
    if (!bytes) console.log("ConfigManager: there is no table ", name);
    if (bytes || ConfigManager.isLoadComplete) tables.set(name, bytes && readTable(bytes));
    return tables.get(name);
  }

  /**
   * Calls back as soon as the table is loaded, or with undefined if it is still missing once `isLoadComplete` is true.
   */
  static getBulkJson(name: string, onTable: TableCallback) {
    const table = ConfigManager.get(name);
    if (table || ConfigManager.isLoadComplete) return onTable(table);
    const others = ConfigManager.waiting.get(name) ?? [];
    ConfigManager.waiting.set(name, [...others, onTable]);
  }

  /** The schema of the messages between client and game server. */
  static loadSprotoZip(onLoaded: (schema: string) => void) {
    loadArchive("sproto", (archive) => onLoaded(archive.readText("proto.txt")!));
  }

  /** A picture's touch mask is a text that says which of its pixels can be touched. */
  static loadAlphaFile(picture: string, onText: (text: string) => void) {
    DownloadManager.addTask({
      path: picture.replace(".png", ".bin"),
      kind: "archive",
      onDownloadComplete(_error, mask) {
        for (const name of mask?.content.names ?? []) onText(mask!.content.readText(name)!);
        mask?.release();
      },
    });
  }

  private static loadTables(name: string, onLoaded: () => void) {
    loadArchive(name, (archive) => {
      ConfigManager.archives.push(archive);
      onLoaded();
      ConfigManager.runWaitingCallbacks();
    });
  }

  private static complete() {
    ConfigManager.isLoadComplete = true;
    StringUtil.Desc = ConfigManager.get("Desc") ?? {};
    Dispatcher.dispatchEvent("Config_loadEnd");
    ConfigManager.runWaitingCallbacks();
    const early = ConfigManager.unpackedEarly.values();
    Scheduler.schedule(() => ConfigManager.get(early.next().value!), 0.5, ConfigManager.unpackedEarly.length);
  }

  private static runWaitingCallbacks() {
    for (const [name, callbacks] of ConfigManager.waiting) {
      const isThere = ConfigManager.archives.some(({ names }) => names.includes(`${name}.json`));
      if (!isThere && !ConfigManager.isLoadComplete) continue;
      ConfigManager.waiting.delete(name);
      const table = ConfigManager.get(name);
      for (const callback of callbacks)
        runSafely(`a callback for the table ${name} failed`, () => callback(table));
    }
  }
}

function loadArchive(name: string, onLoaded: (archive: Archive) => void) {
  DownloadManager.addTask({
    path: `bin_config/${name}.bin`,
    kind: "archive",
    tryAgainDownloadCount: UNLIMITED_TRIES,
    onDownloadComplete(error, asset) {
      if (!asset) return reportError(`${name} can't be loaded, and the game can't start without it`, error);
      onLoaded(asset.content);
      asset.release();
    },
  });
}

function joined(parts: readonly Uint8Array[]) {
  const whole = new Uint8Array(parts.reduce((length, part) => length + part.length, 0));
  let at = 0;
  for (const part of parts) {
    whole.set(part, at);
    at += part.length;
  }
  return whole;
}
