/*
 * Turns the XML files of features into UI packages and writes them out. `readScreens` compiles the
 * files into a `ScreenSet`, which the other two functions read. `packScreens` puts a package's
 * pictures into atlases, completes the package data with pages and items, and writes both;
 * `screenTypes` describes the same components as TypeScript declarations, so that code can be
 * checked against the screens.
 */
import type { SvgPicture } from "../../sandbox/art/SvgPicture";
import type { ArtMaker } from "./ArtMaker";
import { packAtlas } from "./atlas";
import type { MistakeCollector } from "./Mistake";
import type { Output } from "./Output";
import { addPicture, type readPictures } from "./pictures";
import { CLASS_OF_ROLE, CLASS_OF_TYPE } from "./screens/component";
import { ScreenSet } from "./screens/ScreenSet";
import type { SourceFile } from "./sources";

/**
 * The files in a feature's folder "screens" form the UI package with the feature's name; those in a subfolder form the
 * package with the subfolder's name.
 */
export function readScreens(
  sources: SourceFile[],
  { pictures, files: paintings }: Awaited<ReturnType<typeof readPictures>>,
  texts: ReadonlyMap<string, string>,
  mistakes: MistakeCollector,
) {
  const files = sources
    .filter(({ path }) => /^screens\/.*\.xml$/.test(path))
    .map(({ feature, path, file, read }) => {
      // "screens/mail/Inbox.xml" gives ["mail"]; "screens/Inbox.xml" gives [] and falls back to
      // the feature. Deeper folders don't count.
      const folders = path.split("/").slice(1, -1);
      return { packageName: folders[0] ?? feature, file, source: read() };
    });
  const screens = new ScreenSet(files, pictures, texts, mistakes, paintings);
  screens.compileAll();
  return screens;
}

/**
 * Stretched pictures have pages of higher quality, because stretching enlarges compression errors. Pictures that aren't
 * needed at the beginning of the game have pages that are loaded later.
 */
const KINDS_OF_PAGES = [false, true].flatMap((isLater) =>
  (["fine", "usual"] as const).map((compression) => ({ compression, isLater })),
);

export function packScreens(
  screens: ScreenSet,
  allPictures: Record<string, SvgPicture>,
  output: Output,
  artMaker: ArtMaker,
) {
  for (const [name, { data, pictures }] of screens.packages()) {
    // The pages for the beginning come first, so the sizes in `laterPages` belong to the last
    // entries of `pages`, in the same order.
    for (const { compression, isLater } of KINDS_OF_PAGES) {
      const names = pictures.filter(
        (picture) =>
          !!allPictures[picture].slice === (compression === "fine") &&
          screens.isForLater(picture, name) === isLater,
      );
      const used = Object.fromEntries(names.map((picture) => [picture, allPictures[picture]]));
      const { frames, pages } = packAtlas(used, artMaker);
      // Frames count pages from 0 in each atlas. With 2 pages in the package already, page 1 of
      // this atlas becomes page 3.
      const first = data.pages.length;
      // Sorted, so that the order of items doesn't depend on how they were packed.
      for (const picture of Object.keys(frames).sort()) {
        const { width, height, slice } = allPictures[picture];
        const [page, ...place] = frames[picture];
        const id = screens.idOf(picture);
        data.items[picture] = {
          type: "picture",
          id,
          size: [width, height],
          frame: [first + page, ...place],
          slice,
        };
      }
      for (const { size, draw } of pages) {
        // Named before the push, so the number in the name equals the index in `pages`.
        const file = `${name}_${data.pages.length}.png`;
        data.pages.push(file);
        if (isLater) (data.laterPages ??= []).push(size);
        addPicture(`uikit_ver/${file}`, draw, artMaker, output, compression);
      }
    }
    // Written last, when all four kinds of pages have been added to `data`.
    output.add(`uikit_ver/${name}.bin`, JSON.stringify(data));
  }
}

export function screenTypes(screens: ScreenSet) {
  // A component without transitions gets `never`, so no name of a move is accepted.
  const oneOf = (names: readonly string[]) =>
    names.map((name) => JSON.stringify(name)).join(" | ") || "never";
  const record = (members: string[][]) =>
    `{ ${members.map(([name, type]) => `${JSON.stringify(name)}: ${type};`).join(" ")} }`;
  const designs = screens.components.map(({ address, classes, data }) =>
    [
      `  ${JSON.stringify(address)}: {`,
      `    kind: ${CLASS_OF_ROLE[data.role ?? "component"]};`,
      `    ui: ${record(Object.entries(classes))};`,
      `    pages: ${record((data.controllers ?? []).map(({ name, pages }) => [name, oneOf(pages)]))};`,
      `    moves: ${oneOf((data.transitions ?? []).map(({ name }) => name))};`,
      "  };",
    ].join("\n"),
  );
  // If both tables name the same class, the import must still list it once.
  const kinds = [...new Set([...Object.values(CLASS_OF_ROLE), ...Object.values(CLASS_OF_TYPE)])].sort();
  return [
    `import type { ListOf, Part, ${kinds.join(", ")} } from "#uikit";`,
    "",
    "declare global {",
    "interface Designs {",
    ...designs,
    "}",
    "}",
    "",
  ].join("\n");
}
