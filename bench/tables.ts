import { brotliCompressSync, constants } from "node:zlib";
import { ConfigManager } from "#core";
import { startContent } from "../src/CorePackage/Manager/testContentServer";
import { MistakeCollector } from "../tools/content/Mistake";
import { findSources, SANDBOX } from "../tools/content/sources";
import { PRELOADS, packTables, readTables } from "../tools/content/tables";
import { type Report, timeOf } from "./timing";

/** As the content server compresses tables. */
const COMPRESSION = { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } };

/** Some of the tables that the client reads in a new player's first minute, each with the key of a row. */
const FIRST_ROWS = { t_item: 1, t_skill: 300001, t_monster: 5001, t_effect: 1, t_Chapter: 1, t_Equip: 20101 };

export default async function (report: Report) {
  const all = await readTables(findSources(SANDBOX), new MistakeCollector());
  // Lists files of screens and art, which aren't built here.
  const tables = all.filter(({ name }) => name !== PRELOADS);
  let bytes = 0;
  const server = await startContent((output) => {
    const add = output.add.bind(output);
    output.add = (path, content) => {
      bytes += brotliCompressSync(content, COMPRESSION).length;
      add(path, content);
    };
    packTables(tables, new Map(), output);
  });
  await server.loadTables();

  report("design data, KB to download", bytes / 1024, undefined, `${tables.length} tables`);
  const times = Object.entries(FIRST_ROWS).map(([name, key]) =>
    timeOf(() => {
      if (!ConfigManager.get(name)[key]) throw new Error(`${name} has no row ${key}`);
    }),
  );
  report("from archive to first row, ms for the slowest table", Math.max(...times), 30);
  report(
    "six tables of the first battle together, ms",
    times.reduce((sum, time) => sum + time),
    60,
  );
  await server.close();
}
