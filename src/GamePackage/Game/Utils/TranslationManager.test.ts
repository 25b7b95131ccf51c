/*
 * Runs translateSpecialText against small config tables, comparing each input text with the
 * expected result. A helper builds the placeholders, so a row names just the kind, the code and an
 * optional text.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { useTables } from "../../Configs/testTables";
import { TranslationManager } from "./TranslationManager";

// Placeholders that can't be translated are logged as errors, so the console is silenced for the
// rows that expect this.
beforeEach(() => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  vi.spyOn(console, "warn").mockImplementation(() => {});
  useTables({
    Desc: {},
    t_TextCode: { 5: { text: "won $1" } },
    t_Hero: { 7: { name: "Brunhild" } },
    t_item: { 10: { name: "Sword", type: 1 }, 11: { name: "Crown", type: 25 } },
  });
});

const tag = (...pieces: unknown[]) => `<lang>${pieces.map((piece) => `<p>${piece}</p>`).join("")}</lang>`;

// The spread rows expect their input back: codes that the tables lack, kind 1, which has no
// translation, kind 6 without its text, and a placeholder broken by a line break.
test.each([
  [`A ${tag(4, 7)} ${tag(2, 5)} a ${tag(3, 10)}!`, "A Brunhild won $1 a Sword!"],
  [tag(3, 11), "Crown"],
  [tag(5, 10), "Sword"],
  [tag(6, 1, "Spring feast"), "Spring feast"],
  ["no tags", "no tags"],
  ...[tag(2, 404), tag(3, 404), tag(1, 1), tag(6, 1), tag(4, 7).replace("</p>", "\n</p>")].map((text) => [
    text,
    text,
  ]),
])("%s is translated to %s", (text, shown) =>
  expect(TranslationManager.translateSpecialText(text)).toBe(shown),
);

test("magic equipment becomes a link in the chat", () => {
  expect(TranslationManager.translateSpecialText(tag(3, 11), true)).toBe(
    "<MsgObj>ITEM,3,11,1,Crown</MsgObj>",
  );
});
