/*
 * Follows the game's tables from packing to reading: they are packed into archives, served by a
 * slow and failing server, loaded with `ConfigManager` and compared with the original rows.
 * Because `ConfigManager` keeps its state in static fields, the test is one sequence, in which
 * `loadFirstConfig` has to end before `initConfig` begins.
 */
import { expect, test, vi } from "vitest";
import type { Output } from "../../../tools/content/Output";
import { packTables } from "../../../tools/content/tables";
import { Dispatcher } from "../FMVC/Dispatcher";
import { StringUtil } from "../Utils/StringUtil";
import { ConfigManager } from "./ConfigManager";
import { startContent } from "./testContentServer";

/**
 * `boss` is empty in rows 0, 7, 14 and so on, and from row 54 on `gold` is above 2 ** 53, where
 * doubles no longer hold every whole number.
 */
const rows = Array.from({ length: 300 }, (_, n) => ({
  id: n,
  boss: `boss ${n}`.repeat(n % 7),
  gold: 2 ** n,
}));
const content = Object.fromEntries(rows.map((row) => [row.id, row]));

function addTables(output: Output) {
  const tables = ["t_item", "t_fight", "PreloadAssetConfig"].map((name) => ({ name, file: "", content }));
  packTables(tables, new Map([["common_w", "万"]]), output);
}

test("all tables are loaded from a server that fails every third request, and all waiting callers get them", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  const server = await startContent(addTables, { failing: true, slow: 1000 });
  const waiting = { first: vi.fn(), second: vi.fn(), missing: vi.fn() };
  ConfigManager.getBulkJson("PreloadAssetConfig", waiting.first);
  ConfigManager.getBulkJson("PreloadAssetConfig", waiting.second);
  ConfigManager.getBulkJson("t_nobody", waiting.missing);
  const steps: string[] = [];
  Dispatcher.addEventListener("Config_loadEnd", () => steps.push("event"), {});
  ConfigManager.loadFirstConfig(() => steps.push("early"));
  await server.advance(10, () => steps.length > 0);
  // `loadTables` runs its own callback and then the waiting ones in the same call, so both have
  // run once "early" is there.
  expect(waiting.first).toHaveBeenCalledExactlyOnceWith(content);
  expect(waiting.second).toHaveBeenCalledExactlyOnceWith(content);
  // This miss isn't remembered, because `isLoadComplete` is still false. Otherwise the later `get`
  // would return undefined too.
  expect(ConfigManager.get("t_item")).toBeUndefined();

  let archives = 0;
  ConfigManager.initConfig(
    "config",
    () => archives++,
    () => steps.push("complete"),
  );
  await server.advance(30, () => steps.includes("complete"));
  expect(steps).toEqual(["early", "event", "complete"]);
  // The main and fight archives together; that of `loadFirstConfig` isn't counted.
  expect(archives).toBe(10);
  expect(ConfigManager.get("t_item")).toEqual(content);
  // The parts of this table are joined by their number, in whatever order they arrive.
  expect(ConfigManager.get("t_fight")[299]).toEqual(rows[299]);
  expect(StringUtil.Desc.common_w).toBe("万");
  // Held back until `isLoadComplete`, as a later archive might have contained the table.
  expect(waiting.missing).toHaveBeenCalledExactlyOnceWith(undefined);
  expect(server.seen.twiceAtOnce).toBe(0);
  await server.close();
});
