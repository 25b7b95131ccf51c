/*
 * Writes four small tables with the content tools and reads them back through `tablesOf`, so that
 * the packer and the reader must agree on how tables are stored.
 */
import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { Output } from "../../tools/content/Output";
import { packTables } from "../../tools/content/tables";
import { Content } from "./content";
import { tablesOf } from "./tables";

test("rules get every table as rows by key, in whichever form it is stored", async () => {
  const folder = mkdtempSync(join(tmpdir(), "tables-"));
  const output = new Output();
  // Neither row has all the columns. `rowsOf` drops null values, so row 7 must come back without a
  // `price`, not with null.
  const content = { 7: { id: 7, name: "剑" }, 8: { id: 8, price: [1, 2] } };
  const source = { key: "id", rows: [] };
  const tables = [
    { name: "t_item", file: "", source, content },
    { name: "t_skill", file: "", source: { ...source, byColumn: true }, content },
    { name: "t_color", file: "", source: { ...source, early: true }, content },
    { name: "t_fight", file: "", source, content },
  ];
  packTables(tables, new Map(), output);
  await output.write(folder);

  const read = tablesOf(new Content(folder)) as Record<string, unknown>;
  for (const { name } of tables) expect(read[name], name).toEqual(content);
  // A table is looked up on access, so the read has to happen inside the function.
  expect(() => read.t_nothing).toThrow("t_nothing");
});
