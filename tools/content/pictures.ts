/*
 * Collects the pictures that features declare and hands them to the output as files.
 * `readPictures` merges the exports of the features' modules into two maps; `addPictures` writes
 * the one by path, a file per entry. It goes through `addPicture`, as do callers with a drawing of
 * their own, and there the plain file and its WebP variant are derived from one PNG.
 */
import type { SvgPicture } from "../../sandbox/art/SvgPicture";
import { pictures as shared } from "../../sandbox/art/sharedPictures";
import type { ArtMaker, CompressionQuality } from "./ArtMaker";
import { Mistake, type MistakeCollector } from "./Mistake";
import type { Output } from "./Output";
import { loadModule, type SourceFile } from "./sources";

/** Exports of a feature's `pictures.ts`. `pictures`: by name, for atlases; `files`: by path, each a file of its own. */
interface PictureSource {
  pictures?: Record<string, SvgPicture>;
  files?: Record<string, SvgPicture>;
}

export async function readPictures(sources: SourceFile[], mistakes: MistakeCollector) {
  const pictures = { ...shared };
  const files: Record<string, SvgPicture> = {};
  for (const { file, path } of sources) {
    if (path !== "pictures.ts") continue;
    const own: PictureSource = await loadModule(file, mistakes);
    for (const [all, added] of [
      [pictures, own.pictures],
      [files, own.files],
    ])
      for (const [name, picture] of Object.entries(added ?? {})) {
        // The mistake is reported, but reading goes on and the later picture takes the name.
        if (name in all!) mistakes.add(new Mistake(file, undefined, `there is a picture "${name}" already`));
        all![name] = picture;
      }
  }
  return { pictures, files };
}

export function addPictures(files: Record<string, SvgPicture>, artMaker: ArtMaker, output: Output) {
  for (const [path, picture] of Object.entries(files))
    addPicture(path, () => artMaker.paint(picture), artMaker, output);
}

export function addPicture(
  path: string,
  draw: () => Promise<Uint8Array>,
  artMaker: ArtMaker,
  output: Output,
  compression: CompressionQuality = "usual",
) {
  output.addLater(path, async () => {
    const png = await draw();
    const plain = path.endsWith(".jpg") ? await artMaker.compress(png, "jpeg", "fine") : png;
    const webp = await artMaker.compress(png, "webp", compression);
    // Dropped unless strictly smaller: a WebP of 900 bytes beside a plain file of 900 is left out.
    return { plain, webp: webp.length < plain.length ? webp : undefined };
  });
}
