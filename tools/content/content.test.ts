/*
 * Tests the steps of the content build on small made-up sources: output files and their list,
 * atlas sizes, protocol, texts, tables and the cache. Tests of the output write to a temporary
 * folder and read the result back through the written list, so they also cover the names of the
 * files. Tests with faulty sources compare the collected messages, including the place that they
 * name.
 */
import { existsSync, mkdtempSync, readFileSync, utimesSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { decode } from "@msgpack/msgpack";
import { strFromU8, strToU8, unzipSync } from "fflate";
import { beforeEach, expect, test, vi } from "vitest";
import { renderSvg } from "../../sandbox/art/render";
import { pictureWithScale } from "../../sandbox/art/SvgPicture";
import { parseSchema } from "../../src/NetPackage/Net/schema";
import { pixelsOf } from "./atlas";
import { Cache } from "./cache";
import { MistakeCollector } from "./Mistake";
import { Output } from "./Output";
import { Protocol } from "./protocol";
import { checkTables, packTables, readTable } from "./tables";
import { mistakesIn, sourcesOf } from "./testSources";
import { checkPlaceholders, readTexts } from "./texts";

let folder: string;
// Each test gets a new folder, because files and lists of an earlier build would influence what
// the next `write` reports as changed.
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "content-"));
});

/**
 * Maps each path to the name of its file below GameAssets. The list is unpacked again on every
 * call, because most tests build several times and compare the lists.
 */
const fileList = () => {
  const archive = unzipSync(readFileSync(join(folder, "lists/server_res_list.bin")));
  const lines = strFromU8(archive["server_res_list.txt"]).split("\n");
  return Object.fromEntries(lines.map((line) => line.split(",") as [string, string]));
};
/**
 * Paths are listed in lower case, so `path` has to be in lower case too. It only works after
 * `output.write`, which creates the list.
 */
const read = (path: string) => readFileSync(join(folder, "GameAssets", fileList()[path]));

test("a file keeps its name until its content changes", () => {
  const build = (text: string) => {
    const output = new Output();
    output.add("Sound/a.txt", "same");
    output.addArchive("bin_config/B.bin", { entry: text });
    return output.write(folder);
  };
  // The result names the changed paths, not the hashed files, and in lower case even though the
  // sound was added as "Sound/a.txt".
  expect(build("one")).toEqual(["sound/a.txt", "bin_config/b.bin"]);
  const before = fileList();
  expect(build("one")).toEqual([]);
  expect(build("two")).toEqual(["bin_config/b.bin"]);
  // Going back to older content counts as a change of the path, although no new file is needed for
  // it.
  expect(build("one"), "the file of the first build still exists").toEqual(["bin_config/b.bin"]);
  build("two");
  expect(fileList()["sound/a.txt"]).toBe(before["sound/a.txt"]);
  // The folder is a 1 and two characters, which the file name repeats before six more, as in
  // "19c/9ce15738.txt": "9c" ends the folder and starts the name.
  expect(before["sound/a.txt"]).toMatch(/^1(..)\/\1\w{6}\.txt$/);
  expect(strFromU8(unzipSync(read("bin_config/b.bin")).entry)).toBe("two");
});

test("two files with the same hash are reported", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const output = new Output();
  // The first two are the same file added twice, which must not be reported. Only the third
  // clashes, as its different text leads to the same hashed name, so exactly one message is
  // expected.
  for (const text of ["file 32709", "file 32709", "file 133755"]) output.add(`${text}.txt`, text);
  expect(log.mock.calls).toEqual([[expect.stringContaining("19c/9ce15738.txt")]]);
});

test("a replaced file is kept another day for clients with an older file list, however old it is", () => {
  const build = (text: string) => {
    const output = new Output();
    output.add("Sound/a.txt", text);
    output.write(folder);
    return join(folder, "GameAssets", fileList()["sound/a.txt"]);
  };
  // Sets the file's times back, so that the test needn't wait or replace the clock.
  const age = (file: string, days: number) => {
    const date = new Date(Date.now() - days * 24 * 3600 * 1000);
    utimesSync(file, date, date);
  };
  const old = build("old");
  age(old, 9);
  // At this moment the file is nine days old but has only just been replaced. If its age counted
  // from when it was written, clients with the previous list would lose it here.
  build("new");
  expect(existsSync(old)).toBe(true);
  // Now it looks as if it had been replaced two days ago, which is longer than the one day it is
  // kept. The next build deletes it, even though that build has the same content as the one
  // before.
  age(old, 2);
  build("new");
  expect(existsSync(old)).toBe(false);
});

test("a file that is drawn later is listed at once, and gets its hashed name in the next list", async () => {
  const output = new Output();
  const bytes = (text: string) => new TextEncoder().encode(text);
  output.add("UI/peak.txt", "a mountain");
  output.addLater("UI/Peak.png", async () => ({ plain: bytes("large"), webp: bytes("small") }));
  output.write(folder);
  // Has to be looked up before the second `write`, after which the list gives another name for the
  // same path.
  const early = join(folder, "GameAssets", fileList()["ui/peak.png"]);
  await output.draw("ui/peak.png", folder);
  output.write(folder);
  // The path still ends in .png, but the listed file is the smaller WebP form.
  expect(fileList()["ui/peak.png"]).toMatch(/^1(..)\/\1\w{6}\.webp$/);
  // The early name has to work as well, for clients that loaded the first list.
  expect([read("ui/peak.png"), readFileSync(early)].map(String)).toEqual(["small", "small"]);
});

// Several scales give fractions: 226 at 1.36 is 307.36 and at 1.76 is 397.76, so they become 307
// and 398. If `pixelsOf` rounded differently from the renderer, a picture would overlap its
// neighbour or leave a gap.
test.each([1, 1.36, 1.76, 2, 2.08])("an atlas page leaves room for a picture of scale %d", (scale) => {
  const picture = pictureWithScale(300, 226, "", scale);
  const { width, height } = renderSvg(picture.svg(), scale);
  expect(pixelsOf(picture)).toEqual([width, height]);
});

test("the messages of all features are combined into one schema", () => {
  const mistakes = new MistakeCollector();
  const protocol = new Protocol(
    sourcesOf({
      "Bag/protocol.sproto":
        ".Item { id : integer count? : integer }\n+.Player { items 5 : *Item(id) }\n# Order or report\nBag_Use { request { id : integer } response {} }",
      "Login/protocol.sproto":
        "Heartbeat 0 { request { id 0 : integer } }\n.Player { name 0 : string }\n# Push: hello\nHello { request { player 0 : Player } }",
    }),
    mistakes,
  );
  mistakes.check();
  const { types, messages } = parseSchema(protocol.schema);
  // Fields without a tag are numbered from 0 in their order. "+.Player" adds its field to the type
  // that the other file declares, and keeps the tag 5.
  expect(types.map(({ name, f }) => [name, ...f.map((field) => `${field.name} ${field.tag}`)])).toEqual([
    ["Item", "id 0", "count 1"],
    ["Player", "name 0", "items 5"],
  ]);
  // Heartbeat keeps its own number 0, while the two messages without one get 1000 and 1100. The
  // last pair counts the fields of request and response: an empty response has 0, a missing one is
  // undefined.
  expect(messages.map(({ name, tag, st }) => [name, tag, st.map((type) => type?.f.length)])).toEqual([
    ["Bag_Use", 1000, [1, 0]],
    ["Heartbeat", 0, [1, undefined]],
    ["Hello", 1100, [1, undefined]],
  ]);
  expect(protocol.schema).toContain("# Report\nBag_Use 1000 {");
  expect(protocol.declarations).toContain("  Bag_Use: { request: { id: number }; reply: {  } };");
  // Without a response, the declaration is just the fields of the request, not a pair of request
  // and reply.
  expect(protocol.declarations).toContain('  Hello: { player: Records["Player"] };');
});

test.each([
  ["a number used twice", "A 7 { request {} }\nB 7 { request {} }", 2, '"B" and "A" both have number 7'],
  ["a message used twice", "A { request {} }\n\nA { request {} }", 3, 'the message "A" already exists'],
  ["an unknown type", ".A {\n  a 0 : integr\n}", 2, 'the unknown type "integr"; did you mean "integer"?'],
  [
    "a tag used twice",
    ".A {\n  a 0 : string\n  b 0 : string\n}",
    3,
    '"b" and "a" have the same name or tag 0',
  ],
  ["a digit in a name", "A2 { request {} }", 1, '"A2" may only contain letters and "_"'],
  ["an incomplete message", "A { request {} }\nB\n", 2, '"B" can\'t be read'],
])("a schema with %s is refused, and the error names the line", (_case, source, line, advice) => {
  const [first] = mistakesIn(
    (mistakes) => new Protocol(sourcesOf({ "Bag/protocol.sproto": source }), mistakes),
  );
  expect(first).toContain(`protocol.sproto:${line} `);
  expect(first).toContain(advice);
});

test("texts keep their spaces and line breaks, and the same key in two files is an error", () => {
  const files = sourcesOf({
    "A/texts.txt": "# note\na_gap = \u3000\na_two = 一\\n二",
    "B/texts.txt": "\na_two = 三",
  });
  // The wide space U+3000 is a value that a plain `trim` would remove. The source of the second
  // text has a backslash and an "n", which become a real line break.
  expect([...readTexts(files.slice(0, 1), new MistakeCollector())]).toEqual([
    ["a_gap", "\u3000"],
    ["a_two", "一\n二"],
  ]);
  expect(mistakesIn((mistakes) => readTexts(files, mistakes))).toEqual([
    'B/texts.txt:2  the key "a_two" already exists (features share all keys): A/texts.txt:3',
  ]);
});

test("filling a value into a text without a placeholder is an error", () => {
  const texts = new Map([
    ["bag_sold", "卖出%s件"],
    ["bag_full", "背包已满"],
  ]);
  // The first call is correct, as its text contains "%s". The second also shows that the longer
  // way to write `Desc` is recognised.
  const content = "format(Desc.bag_sold, 3);\nStringUtil.format(DynamicConfigData.Desc.bag_full, 3);";
  expect(mistakesIn((mistakes) => checkPlaceholders([{ file: "a.ts", content }], texts, mistakes))).toEqual([
    'a.ts:2  the text bag_full, "背包已满", has no "%s" for the value',
  ]);
});

test("the client can read the generated tables", async () => {
  // Every other row has no `boss`, to cover missing values.
  const rows = Array.from({ length: 50 }, (_, i) => ({
    id: i + 1,
    name: `第${i}关`,
    boss: i % 2 ? 7 : undefined,
  }));
  const output = new Output();
  packTables(
    [
      readTable("t_fight", "fight.ts", { key: "id", rows }),
      readTable("t_big", "big.ts", { key: "id", rows, byColumn: true }),
    ],
    new Map([["a", "甲"]]),
    output,
  );
  output.write(folder);
  const archives = Array.from({ length: 6 }, (_, i) => unzipSync(read(`bin_config/config${i}.bin`)));
  // The test doesn't depend on which of the six archives holds a table, so it searches them all.
  const table = (name: string): any => decode(archives.find((archive) => name in archive)![name]);
  expect(table("Desc.json")).toEqual({ a: "甲" });
  // With `byColumn`, the column names are stored once and each row is an array in their order. A
  // missing value becomes null, so that the values after it would keep their positions.
  expect(table("t_big.json")).toMatchObject({
    savekey: ["id", "name", "boss"],
    1: [1, "第0关", null],
    2: [2, "第1关", 7],
  });

  // This table is spread over four archives. Its parts are pieces of one encoded whole, so they
  // are joined in order before decoding.
  const chunks = Array.from(
    { length: 4 },
    (_, i) => unzipSync(read(`bin_config/fightconf${i}.bin`))[`t_fight_${i}.json`],
  );
  expect(decode(Buffer.concat(chunks))).toEqual(table("t_big.json"));
});

test("a feature's file replaces a drawn picture of the same path, also if that isn't drawn yet", async () => {
  const output = new Output();
  output.addLater("UI/Bag/sack.png", async () => ({ plain: strToU8("drawn") }));
  output.add("UI/Bag/sack.png", "own file");
  // Would finish the drawn picture if it were still waiting under this path, and overwrite the
  // feature's own file.
  await output.drawAll();
  expect(strFromU8(output.read("UI/Bag/sack.png")!)).toBe("own file");
});

test("the table of preloads names packages and skeletons, and the client gets their files", () => {
  const output = new Output();
  for (const path of ["uikit_ver/Bag.bin", "uikit_ver/Bag_0.png", "uikit_ver/BagTips.bin", "Spine/fox.skel"])
    output.add(path, path);
  const pack = (...paths: string[]) =>
    packTables(
      [readTable("PreloadAssetConfig", "ahead.ts", { RecordLevelList: ["first"], first: paths })],
      new Map(),
      output,
    );
  // A name that matches no file stops the packing instead of leaving a preload that can't be
  // loaded.
  expect(() => pack("uikit_ver/Gone")).toThrow("there is no file uikit_ver/Gone");
  pack("uikit_ver/Bag", "Spine/fox");
  output.write(folder);
  // "uikit_ver/Bag" stands for the package and its page, but not for BagTips, which merely starts
  // with the same letters.
  expect(decode(unzipSync(read("bin_config/firstconfig.bin"))["PreloadAssetConfig.json"])).toEqual({
    RecordLevelList: ["first"],
    first: { "uikit_ver/bag.bin": 1, "uikit_ver/bag_0.png": 1, "spine/fox.skel": 1 },
  });
});

test("an impossible value in a table is reported with its row and column", () => {
  const tables = [
    readTable("t_item", __filename, { key: "id", rows: [{ id: 1 }] }),
    readTable("t_shop", __filename, {
      key: "id",
      refers: { item: "t_item" },
      // Returns the message for a bad row and false otherwise. Rows without a price pass, since
      // comparing undefined with 0 gives false.
      check: (row: any) => row.price < 0 && "the price is below 0",
      rows: [
        { id: 10, item: 1, price: 5, gift: [{ type: 3, code: 1, amount: 1 }] },
        ...[20, 21, 22].map((id) => ({ id, name: `No. ${undefined}`, power: [{ value: 0 / 0 }] })),
        {
          id: 11,
          item: 2,
          price: -1,
          gift: [
            { type: 3, code: 99, amount: 1 },
            { type: 2, code: 999, amount: 1 },
          ],
        },
      ],
    }),
  ];
  // Cuts off the place in front of the first double space, so that the expected texts don't
  // contain this file's path.
  const found = mistakesIn((mistakes) => checkTables(tables, mistakes)).map((one) =>
    one.replace(/^.*? {2}/, ""),
  );
  // Row 10 is valid and must not appear. Rows 20 to 22 have the same mistakes, which are combined
  // into one message for each column. Row 11 is the last in the table, yet its messages come
  // first.
  expect(found).toEqual([
    "t_shop, row 11, column gift: t_item has no item 99",
    "t_shop, row 11, column gift: there is no money 999",
    "t_shop, row 11, column item: t_item has no row 2",
    "t_shop, row 11: the price is below 0",
    `t_shop, row 20 and 2 more, column name: "No. undefined" isn't a valid text`,
    "t_shop, row 20 and 2 more, column power: NaN isn't a valid number",
  ]);
});

test("the cache deletes results that weren't used for days", () => {
  const cache = new Cache(folder);
  const old = new Date(Date.now() - 6 * 24 * 3600 * 1000);
  for (const key of ["used", "unused"]) {
    cache.set(key, key);
    utimesSync(join(folder, key), old, old);
  }
  // Reading a result that is older than a day sets its time to now, so its six days no longer
  // exceed the limit of five.
  cache.get("used");
  // Does its work only once a day, but this new folder has no "cleaned" file yet, so it runs at
  // once.
  cache.clean();
  expect(cache.get("unused")).toBeUndefined();
  expect(strFromU8(cache.get("used")!)).toBe("used");
});
