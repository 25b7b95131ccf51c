import { readdirSync, readFileSync } from "node:fs";
import { basename, join, relative } from "node:path";
import { fileURLToPath } from "node:url";

export const SANDBOX = fileURLToPath(new URL("../../sandbox", import.meta.url));
export const GENERATED = fileURLToPath(new URL("../../src/generated", import.meta.url));

export interface SourceFile {
  /** Name of the feature's folder. */
  feature: string;
  file: string;
  /** Below the feature's folder, with "/". */
  path: string;
  /** File name without its ending. */
  name: string;
  read(): string;
}

/** The sources of all features in a fixed order, so that equal sources give equal content. */
export function findSources(sandbox: string): SourceFile[] {
  const features = join(sandbox, "features");
  return readdirSync(features, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => {
      const file = join(entry.parentPath, entry.name);
      const [feature, ...path] = relative(features, file).split(/[\\/]/);
      return {
        feature,
        file,
        path: path.join("/"),
        name: basename(file).replace(/\.\w+$/, ""),
        read: () => readFileSync(file, "utf8"),
      };
    })
    .sort((a, b) => (a.file < b.file ? -1 : 1));
}
