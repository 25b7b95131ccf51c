/*
 * Downloads a skeleton's atlas and binary data together, reads the picture names out of the atlas,
 * then downloads those pictures and builds one skeleton asset from all of it. Finished downloads
 * are retained in a shared list, so that files can be released by kind when the load ends. A
 * single flag marks the load as over. Whichever of success, failure and cancelling comes first
 * sets it, so `onDone` runs at most once.
 */
import { Asset, type FileKind, readSkeleton } from "#engine";
import { Dispatcher } from "../FMVC/Dispatcher";
import { type AssetPriority, DownloadManager } from "./DownloadManager";

declare global {
  interface EventNames {
    /** A picture of the skeleton at this path couldn't be loaded. */
    Spine_Texture_error: [path: string];
  }
}

type Done = (error: Error | null, skeleton: Asset<"skeleton"> | null) => void;

/**
 * `path` has no file extension. Returns a function that cancels the remaining downloads; `onDone` isn't called then.
 */
export function loadSkeleton(path: string, priority: AssetPriority | undefined, onDone: Done): () => boolean {
  // A content server may have smaller versions of the pictures in "Mipmap" folders. The other files are only in the
  // normal folder.
  const plainPath = path.replace("Mipmap/", "");
  // Keeps "Mipmap/", unlike `plainPath`: for "a/Mipmap/b" the pictures come from "a/Mipmap/", but
  // the atlas is "a/b.atlas".
  const folder = path.slice(0, path.lastIndexOf("/") + 1);
  const cancelCallbacks: (() => boolean)[] = [];
  const files: Asset[] = [];
  let isOver = false;

  function fetch<Kind extends FileKind>(file: string, kind: Kind) {
    return new Promise<Asset<Kind>>((resolve, reject) => {
      const onDownloadComplete = (error: Error | null, asset: Asset<Kind> | null) => {
        // A download may finish after the load failed or was cancelled. Its asset never gets into
        // `files`, so `release` wouldn't reach it.
        if (isOver) asset?.releaseIfUnused();
        if (!asset || isOver) return reject(error);
        files.push(asset.retain());
        resolve(asset);
      };
      cancelCallbacks.push(DownloadManager.addTask({ path: file, kind, priority, onDownloadComplete }));
    });
  }

  function release(which = (_file: Asset) => true) {
    for (const file of files.filter(which)) file.release();
  }

  async function load() {
    const [atlas, skeleton] = await Promise.all([
      fetch(`${plainPath}.atlas`, "text"),
      fetch(`${plainPath}.skel`, "bytes"),
    ]);
    const names = pagesOf(atlas.content);
    const pictures = await Promise.all(names.map((name) => fetch(folder + name, "texture"))).catch(
      (error) => {
        if (!isOver) Dispatcher.dispatchEvent("Spine_Texture_error", path);
        throw error;
      },
    );
    const pages = new Map(pictures.map((picture, n) => [names[n]!, picture.content]));
    const data = readSkeleton({ name: path, skeleton: skeleton.content, atlas: atlas.content, pages });
    if (!data) throw new Error(`${path} isn't a valid skeleton`);
    // The atlas and the bytes are needed only until the skeleton is read. The pictures stay
    // retained until the new asset's callback runs.
    release((file) => file.kind !== "texture");
    return new Asset("skeleton", path, data, () => release((file) => file.kind === "texture"));
  }

  function end(error: Error | null, skeleton: Asset<"skeleton"> | null) {
    if (isOver) return;
    isOver = true;
    if (!skeleton) release();
    onDone(error, skeleton);
  }

  load().then(
    (skeleton) => end(null, skeleton),
    (error: Error) => end(error, null),
  );
  return () => {
    if (isOver) return false;
    isOver = true;
    for (const cancel of cancelCallbacks) cancel();
    release();
    return true;
  };
}

/** File names of the pictures. */
function pagesOf(atlas: string) {
  // Blank lines separate the pages, and the first line of each block is the picture's name. Extra
  // blank lines give empty names, which are dropped below.
  const blocks = atlas.split(/\r?\n\s*\r?\n/).map((block) => block.trim().split(/\r?\n/)[0]!.trim());
  return blocks.filter((name) => name !== "");
}
