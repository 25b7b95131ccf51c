/*
 * Lets tests run the content tools on sources held in memory and get the reported mistakes as
 * plain messages, or an empty list if there are none.
 */
import { MistakeCollector, Mistakes } from "./Mistake";
import type { SourceFile } from "./sources";

export const sourcesOf = (files: Record<string, string>): SourceFile[] =>
  Object.entries(files).map(([file, content]) => {
    const [feature, ...path] = file.split("/");
    return {
      feature,
      file,
      path: path.join("/"),
      name: path.at(-1)!.replace(/\.\w+$/, ""),
      read: () => content,
    };
  });

export function mistakesIn(work: (mistakes: MistakeCollector) => unknown): string[] {
  const mistakes = new MistakeCollector();
  try {
    work(mistakes);
    mistakes.check();
    return [];
  } catch (error) {
    // Other errors are bugs, not reported mistakes, so they must reach the test.
    if (!(error instanceof Mistakes)) throw error;
    return error.all.map(({ message }) => message);
  }
}
