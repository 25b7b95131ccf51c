/*
 * Compares `readTable` on a packed table of 20,000 rows with `JSON.parse` on the same content, by
 * the time until a row can be read and by the memory kept. The packed rows are arrays, with the
 * column names stored once under `savekey`, while the text repeats the names in each row.
 */
import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import { encode } from "@msgpack/msgpack";
import { readTable } from "../src/CorePackage/Manager/readTable";
import { bestTimes, type Report } from "./timing";

const ROWS = 20_000;

// The flag only affects contexts created afterwards, so `gc` is fetched from a new one.
setFlagsFromString("--expose-gc");
const collectGarbage = runInNewContext("gc") as () => void;

export default async function (report: Report) {
  const columns = ["id", "name", "level", "attack", "defence", "reward", "skills", "icon", "next", "weight"];
  // The values stand in the order of `columns`, which alone links them to their names.
  const values = Array.from({ length: ROWS }, (_, n) => [
    ...[n, `妖怪${n}`, n % 200, n * 31, n * 17],
    ...[[{ type: 2, code: 1, amount: n }], [n % 50, n % 70], `Icon/item/${n % 900}.png`, n + 1, 0.5],
  ]);
  const byKey = Object.fromEntries(values.map((row) => [row[0] as number, row]));
  const packed = encode({ savekey: columns, ...byKey }).slice();
  const rows = values.map((row) => [row[0], Object.fromEntries(columns.map((name, i) => [name, row[i]]))]);
  const text = JSON.stringify(Object.fromEntries(rows));

  // A fresh copy for each table, so that no two share their bytes.
  const readPacked = () => readTable(packed.slice());
  const readText = () => JSON.parse(text) as Record<string, any>;
  // Reading a field is part of the time, so that work postponed until a row is used counts as
  // well.
  const [table, json] = bestTimes(1, [() => readPacked()[777].name, () => readText()[777].name]);
  report("first row of a table of 20,000 / JSON.parse", table / json, 1, `${table.toFixed(2)} ms`);
  const kept = await memoryOf(readPacked);
  report(
    "memory kept / that of JSON.parse",
    kept / (await memoryOf(readText)),
    1,
    `${(kept / 1e6).toFixed(1)} MB`,
  );
}

async function memoryOf(read: () => Record<string, any>) {
  const used = async () => {
    collectGarbage();
    // Buffers are freed on another thread.
    await new Promise((resolve) => setTimeout(resolve, 100));
    collectGarbage();
    const { heapUsed, arrayBuffers } = process.memoryUsage();
    return heapUsed + arrayBuffers;
  };
  // The decoder holds on to the last bytes that it has read. If those of an earlier table were freed during the
  // measurement, the result would be too small.
  const other = read();
  const before = await used();
  const table = read();
  const after = await used();
  // This also uses both tables after the last measurement, so neither can be collected before it.
  if (table[777].name !== other[777].name) throw new Error("the row is missing");
  return after - before;
}
