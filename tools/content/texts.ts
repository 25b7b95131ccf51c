/*
 * Reads the game's texts from lines of keys and values, generates the type declarations for them
 * and checks how code uses them. The map from readTexts has the form that textTypes and
 * checkPlaceholders take. Mistakes carry a file and a line counted from 1.
 */
import { Mistake, type MistakeCollector, placeOf } from "./Mistake";
import type { SourceFile } from "./sources";

/** By key, from lines such as `bag_full = 背包已满`. */
export function readTexts(files: SourceFile[], mistakes: MistakeCollector): Map<string, string> {
  const texts = new Map<string, string>();
  const places = new Map<string, string>();
  for (const { file, read } of files)
    for (const [i, line] of read().split(/\r?\n/).entries()) {
      if (line.trim() === "" || line.startsWith("#")) continue;
      mistakes.try(() => {
        const [, key, text] =
          /^([A-Za-z_]\w*) *= ?(.*)$/.exec(line) ??
          fail(file, i + 1, `"${line}" can't be read; write "key = text"`);
        if (places.has(key))
          fail(file, i + 1, `the key "${key}" already exists (features share all keys): ${places.get(key)}`);
        places.set(key, placeOf(file, i + 1));
        texts.set(key, text.replaceAll("\\n", "\n"));
      });
    }
  return texts;
}

const fail = (file: string, line: number, advice: string): never => {
  throw new Mistake(file, line, advice);
};

export function textTypes(game: ReadonlyMap<string, string>, login: ReadonlyMap<string, string>) {
  const members = (texts: ReadonlyMap<string, string>) =>
    [...texts].map(
      ([key, text]) => `  /** ${text.replaceAll("*/", "* /").replaceAll("\n", " ")} */\n  ${key}: string;`,
    );
  return [
    "interface Texts {",
    ...members(game),
    "}",
    "",
    "interface LoginTexts {",
    ...members(login),
    "}",
    "",
  ].join("\n");
}

/** Reports code that fills a value into a text without a placeholder. */
export function checkPlaceholders(
  code: SourceCode[],
  texts: ReadonlyMap<string, string>,
  mistakes: MistakeCollector,
) {
  for (const { file, content } of code)
    for (const { 1: key, index } of content.matchAll(/\bformat\(\s*[\w.]*Desc\.(\w+)\s*,/g)) {
      const text = texts.get(key);
      if (text === undefined || /%[sd]/.test(text)) continue;
      const line = content.slice(0, index).split("\n").length;
      mistakes.add(new Mistake(file, line, `the text ${key}, "${text}", has no "%s" for the value`));
    }
}

export interface SourceCode {
  file: string;
  content: string;
}
