import { type Gathered, Mistake } from "./Mistake";
import type { SourceFile } from "./sources";

/**
 * Texts by key from files of lines such as `bag_full = 背包已满`. A "#" at a line's start makes it a note; "\n" in a text
 * is a line break.
 */
export function readTexts(files: SourceFile[], mistakes: Gathered): Map<string, string> {
  const texts = new Map<string, string>();
  const places = new Map<string, string>();
  for (const { file, read } of files)
    for (const [i, line] of read().split(/\r?\n/).entries()) {
      if (line.trim() === "" || line.startsWith("#")) continue;
      mistakes.try(() => {
        const [, key, text] =
          /^([A-Za-z_]\w*) *= ?(.*)$/.exec(line) ??
          fail(file, i + 1, `"${line}" can't be read; write "key = text"`);
        if (places.has(key)) fail(file, i + 1, `the key "${key}" is taken: ${places.get(key)}`);
        places.set(key, `${file}:${i + 1}`);
        texts.set(key, text.replaceAll("\\n", "\n"));
      });
    }
  return texts;
}

const fail = (file: string, line: number, advice: string): never => {
  throw new Mistake(file, line, advice);
};

/** The global interfaces `Texts` and `LoginTexts`. */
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
