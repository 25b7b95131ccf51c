import { DownloadManager } from "#core";
import { addFont, lacksChineseFont, reportError } from "#engine";

/** Common characters, and rare ones that this game uses. */
const PARTS = ["common", "rare"];
const WEIGHTS = [400, 700];

export async function loadFont() {
  if (!lacksChineseFont()) return;
  const loads = PARTS.flatMap((part) =>
    WEIGHTS.map(async (weight) =>
      addFont(`Game ${part}`, weight, await DownloadManager.read(`Font/${part}_${weight}.woff2`, "bytes")),
    ),
  );
  await Promise.all(loads).catch((error) => reportError("the game's font can't be had", error));
}
