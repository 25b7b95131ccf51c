import { DownloadManager } from "#core";
import { addFont, lacksChineseFont, reportError } from "#engine";

/** The characters that everybody uses, and the rare ones of this game. */
const PARTS = ["common", "rare"];
const WEIGHTS = [400, 700];

/** Fetches the game's font for a device without a Chinese one. All others don't wait. */
export async function loadFont() {
  if (!lacksChineseFont()) return;
  const loads = PARTS.flatMap((part) =>
    WEIGHTS.map(async (weight) =>
      addFont(`Game ${part}`, weight, await download(`Font/${part}_${weight}.woff2`)),
    ),
  );
  await Promise.all(loads).catch((error) => reportError("the game's font can't be had", error));
}

function download(path: string) {
  return new Promise<Uint8Array>((resolve, reject) =>
    DownloadManager.addTask({
      path,
      kind: "bytes",
      onDownloadComplete(error, file) {
        if (file) resolve(file.content);
        else reject(error);
        file?.drop();
      },
    }),
  );
}
