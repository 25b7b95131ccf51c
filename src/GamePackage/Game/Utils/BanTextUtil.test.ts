/*
 * Runs `filterStringAsync` against a fake platform check and a small word list. The list is read
 * once for all tests, while each `check` sets the kind of host and a new global `SDKUtil`. Answers
 * are collected in an array, so that a callback that never comes shows as an empty one.
 */
import { strToU8, zipSync } from "fflate";
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { type HostKind, host, setHost } from "#host";
import { BanTextUtil } from "./BanTextUtil";
import { StringFilterUtil } from "./StringFilterUtil";

const original = host;
afterEach(() => setHost(original));
beforeAll(() => {
  StringFilterUtil.readFilterData(zipSync({ "filter.data": strToU8("troll\r\n坏人\r\n") }));
  // Only the entry `filter.data` counts: "hello" stays allowed in the first case below.
  StringFilterUtil.readFilterData(zipSync({ "other.data": strToU8("hello") }));
  // Silences the one error expected from the broken archive. The words read before must survive
  // it.
  vi.spyOn(console, "error").mockImplementationOnce(() => {});
  StringFilterUtil.readFilterData(strToU8("no archive"));
});

function check(text: string, kind: HostKind = "browser", skipCheck = false) {
  setHost({ ...original, kind });
  Object.assign(globalThis, {
    SDKUtil: {
      // The fake platform rejects with 0. It is asked after spaces are removed, so it finds "spam"
      // in "s pam" too.
      checkMsg: (asked: string, answer: (result: { ret: number }) => void) =>
        answer({ ret: asked.includes("spam") ? 0 : 1 }),
    },
  });
  const answers: string[] = [];
  BanTextUtil.filterStringAsync(text, (answer) => answers.push(answer), skipCheck);
  // Read right after the call, which works because the fake check answers synchronously.
  return answers;
}

test.each<[string, string, HostKind, string[]]>([
  ["a clean text keeps its spaces", "hello & bye", "browser", ["hello & bye"]],
  ["a forbidden word is replaced by stars", "you t r oll, 坏人", "browser", ["you*****,**"]],
  ["there is no callback for an empty text", "", "browser", []],
  ["a text that the platform rejects is replaced", "s pam", "wechat", ["*"]],
  ["the word list is used in addition to the platform's check", "a troll", "wechat", ["a*****"]],
  ["where only the platform decides, texts that it rejects are replaced", "spam", "alipay", ["*"]],
  ["where only the platform decides, the word list isn't used", "a troll", "huawei", ["a troll"]],
])("%s", (_case, text, kind, answers) => expect(check(text, kind)).toEqual(answers));

test("names from the game's own word lists are not checked", () => {
  expect(check("troll", "browser", true)).toEqual(["troll"]);
});
