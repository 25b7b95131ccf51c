/*
 * Loads the tables that the features' modules export, checks their rows, packs them as MessagePack
 * into archives and derives a TypeScript interface from their content. The steps share the `Table`
 * records: reading indexes the rows by key, and the checks run once every table is known. Packing
 * looks up the files for `PRELOADS` in the `Output`, so those files must have been added to it
 * before.
 */
import { readFileSync } from "node:fs";
import { encode } from "@msgpack/msgpack";
import type { Row, TableSource } from "../../sandbox/table";
import { FIGHT_ARCHIVES, MAIN_ARCHIVES } from "../../src/CorePackage/Manager/numberOfTableArchives";
import { MoneyType } from "../../src/GamePackage/Configs/GameDefType/MoneyType";
import { didYouMean, Mistake, type MistakeCollector, Mistakes, placeOf } from "./Mistake";
import type { Output } from "./Output";
import { loadModule, type SourceFile } from "./sources";

/** With a `source`, it consists of rows with columns. Otherwise it is any map from key to value. */
interface Table {
  name: string;
  file: string;
  source?: TableSource;
  /**
   * For a table with a `source`, the rows by their key as a string. Integer keys are enumerated in
   * ascending order, whatever the order of the rows.
   */
  content: Record<string, unknown>;
}

/** Table of the files that the client preloads for the guides of new players. */
export const PRELOADS = "PreloadAssetConfig";

/** Values of `type` in a reward or price. */
const MONEY = 2;
const ITEM = 3;

export async function readTables(sources: SourceFile[], mistakes: MistakeCollector): Promise<Table[]> {
  const tables = new Map<string, Table>();
  for (const { file, path, name } of sources) {
    if (!/^tables\/.*\.ts$/.test(path) || path.endsWith(".test.ts")) continue;
    for (const [key, value] of Object.entries(await loadModule(file, mistakes)))
      mistakes.try(() => {
        // Modules may also export functions or constants; these aren't tables. A default export is
        // named after its file, any other after the export itself.
        if (typeof value !== "object" || value === null) return;
        const tableName = key === "default" ? name : key;
        const other = tables.get(tableName);
        if (other)
          throw new Mistake(file, undefined, `the table ${tableName} already exists: ${placeOf(other.file)}`);
        tables.set(tableName, readTable(tableName, file, value));
      });
  }
  // Only after the loop, because a table may refer to one from a module that is loaded later.
  checkTables([...tables.values()], mistakes);
  return [...tables.values()];
}

export function checkTables(tables: Table[], mistakes: MistakeCollector) {
  const byName = new Map(tables.map((table) => [table.name, table]));
  for (const table of tables) checkTable(table, byName, mistakes);
}

export function readTable(name: string, file: string, value: object): Table {
  // The presence of both `rows` and `key` decides, so a plain map can't have entries with both of
  // these names.
  const source = "rows" in value && "key" in value ? (value as TableSource) : undefined;
  if (!source) return { name, file, content: value as Record<string, unknown> };
  const content: Record<string, unknown> = {};
  for (const row of source.rows) {
    // Only null and undefined count as a missing key besides an empty text: a key of 0 becomes "0"
    // and is accepted.
    const key = String(row[source.key] ?? "");
    if (key === "") throw new Mistake(file, undefined, `${name} has a row without "${source.key}"`);
    if (key in content)
      throw new Mistake(file, linesOf(file, key, source.key)[1], `${name} has two rows with the key ${key}`);
    content[key] = row;
  }
  return { name, file, source, content };
}

function checkTable(
  { name, file, source, content }: Table,
  tables: Map<string, Table>,
  mistakes: MistakeCollector,
) {
  // If a table's source creates rows in a loop, one mistake is in all of them.
  const found = new Map<string, string[]>();
  // Collects the row keys under the wording of the fault, column included. Equal faults in
  // different rows thus become one mistake, and the same fault in another column a separate one.
  const addMistake = (key: string, advice: string, column?: string) => {
    const fault = column ? `, column ${column}: ${advice}` : `: ${advice}`;
    found.set(fault, [...(found.get(fault) ?? []), key]);
  };
  for (const [key, row] of Object.entries(content)) {
    if (typeof row !== "object" || row === null) continue;
    for (const [column, value] of Object.entries(row))
      for (const part of partsOf(value)) {
        const advice = mistakeIn(part, tables);
        if (advice) addMistake(key, advice, column);
      }
    if (!source) continue;
    // `refers` maps a column to the table whose keys it holds. The column may contain a single key
    // or a list, and empty values such as 0 mean that there is no reference.
    for (const [column, other] of Object.entries(source.refers ?? {}) as [string, string][]) {
      const known = tables.get(other)?.content;
      if (!known) addMistake(key, `there is no table ${other}${didYouMean(other, tables.keys())}`, column);
      else
        for (const value of [(row as Row)[column]].flat())
          if (value && !(String(value) in known)) addMistake(key, `${other} has no row ${value}`, column);
    }
    const advice = source.check?.(row as Row);
    if (advice) addMistake(key, advice);
  }
  for (const [fault, keys] of found) {
    const more = keys.length > 1 ? ` and ${keys.length - 1} more` : "";
    // A line is given only for a fault in a single row. With keys 5, 6 and 7, the message says
    // "row 5 and 2 more" and names just the file.
    const line = keys.length > 1 ? undefined : linesOf(file, keys[0], source?.key)[0];
    mistakes.add(new Mistake(file, line, `${name}, row ${keys[0]}${more}${fault}`));
  }
}

/**
 * Yields a value before its parts, at every depth. A list of rewards is thus checked as a list,
 * then each reward as an object with its `type`, `code` and `amount`, then these three by
 * themselves.
 */
function* partsOf(value: unknown): Generator<unknown> {
  yield value;
  if (typeof value === "object" && value !== null)
    for (const inner of Object.values(value)) yield* partsOf(inner);
}

function mistakeIn(value: unknown, tables: Map<string, Table>) {
  if (typeof value === "number" && !Number.isFinite(value)) return `${value} isn't a valid number`;
  if (typeof value === "string" && /undefined|NaN|\[object /.test(value))
    return `"${value}" isn't a valid text`;
  if (typeof value === "object" && value !== null && "type" in value && "code" in value && "amount" in value)
    return codeMistake(value as Code, tables);
}

/** In a reward or price. */
interface Code {
  type: number;
  code: number;
  amount: unknown;
}

function codeMistake({ type, code, amount }: Code, tables: Map<string, Table>) {
  if (type === MONEY && !(code in MoneyType)) return `there is no money ${code}`;
  // Without a table `t_item`, item codes go unchecked, for example when a few tables are checked
  // alone.
  const items = tables.get("t_item")?.content;
  if (type === ITEM && items && !(code in items)) return `t_item has no item ${code}`;
  // Written as a negation so that NaN is caught too. An amount that isn't a number is left alone.
  if (typeof amount === "number" && !(amount >= 0)) return `the amount ${amount} must be 0 or more`;
}

/** Lines that seem to contain the row. For rows that are created in a loop there are usually none. */
function linesOf(file: string, key: string, column?: string) {
  // Matches the key with or without an opening quote, but not as the beginning of a longer one: 12
  // is found neither in 123 nor in 12.5.
  const word = `["']?${key.replace(/[^\w]/g, "\\$&")}(?![\\w.])`;
  const lines = readFileSync(file, "utf8").split("\n");
  const linesWith = (pattern: string) =>
    lines.flatMap((line, i) => (new RegExp(pattern).test(line) ? [i + 1] : []));
  const named = column ? linesWith(`\\b${column}: ${word}`) : [];
  if (named.length > 0) return named;
  // Without a line such as `id: 12`, the key may stand anywhere as a whole word. Several hits
  // would be a guess, so only a single one counts.
  const places = linesWith(`(?<![\\w.])${word}`);
  return places.length === 1 ? places : [];
}

/** Into the archives that the client loads at the start. */
export function packTables(tables: Table[], texts: ReadonlyMap<string, string>, output: Output) {
  const early: Record<string, Uint8Array> = {};
  const main = Array.from({ length: MAIN_ARCHIVES }, (): Record<string, Uint8Array> => ({}));
  // It depends only on the table's name, so that a new table doesn't change the other archives.
  const archiveOf = (name: string) =>
    main[[...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % MAIN_ARCHIVES];
  // The character codes of "Desc" add up to 383, so the texts go into archive 383 % MAIN_ARCHIVES,
  // together with any tables that have the same remainder.
  archiveOf("Desc")["Desc.json"] = packed(Object.fromEntries(texts));
  for (const table of tables) {
    const { name, source, content } = table;
    if (name === "t_fight") continue;
    if (name === PRELOADS) {
      early[`${name}.json`] = packed(withFiles(table, output));
      continue;
    }
    const archive = source?.early ? early : archiveOf(name);
    archive[`${name}.json`] = packed(source?.byColumn ? toColumns(content as Record<string, Row>) : content);
  }
  output.addArchive("bin_config/firstConfig.bin", early);
  for (const [i, archive] of main.entries()) output.addArchive(`bin_config/config${i}.bin`, archive);

  // Split, because it is large.
  const fights = tables.find(({ name }) => name === "t_fight")?.content ?? {};
  const whole = packed(toColumns(fights as Record<string, Row>));
  // Rounded up, so that no bytes are left over: 10 bytes in 4 archives would give pieces of 3, 3,
  // 3 and 1. The cuts ignore the encoding, so the pieces can be decoded only after joining them in
  // order.
  const length = Math.ceil(whole.length / FIGHT_ARCHIVES);
  for (let i = 0; i < FIGHT_ARCHIVES; i++)
    output.addArchive(`bin_config/fightConf${i}.bin`, {
      [`t_fight_${i}.json`]: whole.subarray(i * length, (i + 1) * length),
    });
}

/** Replaces the packages, skeletons, pictures and sounds in the table `PRELOADS` by the paths of their files. */
function withFiles({ file, content }: Table, output: Output) {
  const filesOf = (path: string) => {
    const files = output.filesOf(path);
    if (files.length === 0) throw new Mistakes([new Mistake(file, undefined, `there is no file ${path}`)]);
    return files.map((name) => [name, 1]);
  };
  // Lists of paths become maps from file name to 1. `RecordLevelList` and entries that aren't
  // lists pass through unchanged.
  const filled = Object.entries(content).map(([level, paths]) =>
    level !== "RecordLevelList" && Array.isArray(paths)
      ? [level, Object.fromEntries(paths.flatMap(filesOf))]
      : [level, paths],
  );
  return Object.fromEntries(filled);
}

/**
 * Properties that are undefined are left out instead of being stored as nil.
 */
const packed = (content: unknown) => encode(content, { ignoreUndefined: true });

/**
 * Stores the column names once instead of in each row. Rows 1: {a: 5} and 2: {b: 7} become
 * savekey: [a, b], 1: [5, null] and 2: [null, 7], so a missing value can't be told from null.
 */
function toColumns(rows: Record<string, Row>) {
  const names = [...new Set(Object.values(rows).flatMap((row) => Object.keys(row)))];
  const lists = Object.entries(rows).map(([key, row]) => [key, names.map((name) => row[name] ?? null)]);
  return { savekey: names, ...Object.fromEntries(lists) };
}

export function tableTypes(tables: Table[]) {
  const members = tables.map(({ name, content }) => `  ${name}: ${typeOf(Object.values(content))};`);
  return ["interface Tables {", ...members.sort(), "}", ""].join("\n");
}

function typeOf(samples: unknown[]): string {
  const kinds = new Set<string>();
  const lists = samples.filter(Array.isArray);
  const records = samples.filter(
    (sample): sample is Row => typeof sample === "object" && sample !== null && !Array.isArray(sample),
  );
  for (const sample of samples)
    if (sample === null) kinds.add("null");
    else if (typeof sample !== "object") kinds.add(typeof sample);
  if (lists.length > 0) {
    // The elements of all sample lists are pooled into one element type: [1] and ["a"] give
    // `(number | string)[]`. The brackets are needed for anything but a single word. If all lists
    // are empty, the result is `any[]`.
    const elements = lists.flat();
    const type = elements.length > 0 ? typeOf(elements) : "any";
    kinds.add(/^\w+$/.test(type) ? `${type}[]` : `(${type})[]`);
  }
  if (records.length > 0) kinds.add(recordType(records));
  return [...kinds].join(" | ") || "any";
}

function recordType(records: Row[]) {
  const names = [...new Set(records.flatMap((record) => Object.keys(record)))];
  if (names.length === 0) return "Record<string, any>";
  if (names.every((name) => /^\d+$/.test(name)))
    return `{ [key: number]: ${typeOf(records.flatMap((record) => Object.values(record)))} }`;
  const members = names.map((name) => {
    // A name that some records lack becomes optional: {a: 1} and {a: 2, b: "x"} give `{ a: number;
    // b?: string }`. An undefined value counts as lacking, a null doesn't.
    const values = records.map((record) => record[name]).filter((value) => value !== undefined);
    const mark = values.length < records.length ? "?" : "";
    return `${/^[A-Za-z_$][\w$]*$/.test(name) ? name : JSON.stringify(name)}${mark}: ${typeOf(values)}`;
  });
  return `{ ${members.join("; ")} }`;
}
