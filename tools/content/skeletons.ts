/*
 * Collects which module draws each skeleton, from the sandbox's own module and the features'
 * `skeletons.ts`, and later draws a single one from the path and file recorded there.
 */
import { basename, join } from "node:path";
import { pathToFileURL } from "node:url";
import type { Figure } from "../../sandbox/art/figures/figure";
import { skeletonOf } from "../../sandbox/art/figures/skeletonOf";
import { Mistake, type MistakeCollector } from "./Mistake";
import { loadModule, SANDBOX, type SourceFile } from "./sources";

type Skeletons = Record<string, () => Figure>;

/** Returns the module that draws each skeleton, by the path that the client uses. */
export async function readSkeletons(sources: SourceFile[], mistakes: MistakeCollector) {
  const own = sources.filter(({ path }) => path === "skeletons.ts").map(({ file }) => file);
  const modules: Record<string, string> = {};
  for (const file of [join(SANDBOX, "art/skeletons.ts"), ...own]) {
    const { skeletons } = await loadModule(file, mistakes);
    for (const path of Object.keys((skeletons as Skeletons) ?? {})) {
      if (path in modules)
        mistakes.add(new Mistake(file, undefined, `there is a skeleton "${path}" already`));
      // Also reached for a duplicate, so the later file replaces the earlier one once the mistake
      // is recorded. A module that failed to load yields no skeletons, and the loop goes on with
      // the next file.
      modules[path] = file;
    }
  }
  return modules;
}

export async function makeSkeleton(path: string, file: string) {
  const { skeletons }: { skeletons: Skeletons } = await import(/* @vite-ignore */ pathToFileURL(file).href);
  return skeletonOf(basename(path), skeletons[path]());
}
