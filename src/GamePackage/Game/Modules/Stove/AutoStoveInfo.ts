import { qualityOfPiece, type ShownPiece } from "#game";

/** The settings of automatic refining. An attribute of 0 is any. */
export const defaultSettings = () => ({
  /** Pieces in a batch. */
  autoMaxCount: 1,
  /** The lowest quality that is kept. */
  autoQuality: 3,
  autoSAttrType1: 0,
  autoSAttrType2: 0,
  autoSAttrType3: 0,
  autoSAttrType4: 0,
  /** The first two attributes are wanted together; the last two are. */
  isCheck1: false,
  isCheck2: false,
  /** The settings window chooses the largest batch by itself. */
  isCheckItemMax: false,
});

export type AutoStoveInfo = ReturnType<typeof defaultSettings>;

/** What a stored text holds of them; the defaults stand in for whatever can't be read. */
export function readSettings(text: string): AutoStoveInfo {
  const settings = defaultSettings();
  try {
    const stored = JSON.parse(text || "{}");
    for (const [name, value] of Object.entries(settings)) {
      // No quality and no batch is below 1, no attribute below 0.
      const isTooLow = typeof value === "number" && !(stored[name] >= Math.min(value, 1));
      if (typeof stored[name] === typeof value && !isTooLow)
        Object.assign(settings, { [name]: stored[name] });
    }
  } catch {
    console.warn("the settings of automatic refining can't be read");
  }
  return settings;
}

/** The pairs of attributes of which a kept piece must have one. None, if any piece will do. */
function wantedPairs(settings: AutoStoveInfo) {
  const first = settings.isCheck1 ? [settings.autoSAttrType1, settings.autoSAttrType2] : undefined;
  const second = settings.isCheck2 ? [settings.autoSAttrType3, settings.autoSAttrType4] : undefined;
  const takesAll = [first, second].some((pair) => pair?.every((attribute) => attribute === 0));
  return takesAll ? [] : [first, second];
}

export function passesFilter(piece: ShownPiece, settings: AutoStoveInfo) {
  const pairs = wantedPairs(settings).filter((pair) => pair !== undefined);
  const has = (id: number) => id === 0 || piece.baseAttr?.[id] || piece.specialAttr?.[id];
  const isWanted = pairs.length === 0 || pairs.some((pair) => pair.every(has));
  return isWanted && qualityOfPiece(piece) >= settings.autoQuality;
}

/** The same filter for the server, which takes two zeros for a pair that is off. */
export function serverFilter(settings: AutoStoveInfo): Requests["Furnace_SetAutoRefine"]["request"] {
  const { autoMaxCount, autoQuality } = settings;
  const [[autoSAttrType1, autoSAttrType2] = [0, 0], [autoSAttrType3, autoSAttrType4] = [0, 0]] =
    wantedPairs(settings);
  return { autoMaxCount, autoQuality, autoSAttrType1, autoSAttrType2, autoSAttrType3, autoSAttrType4 };
}
