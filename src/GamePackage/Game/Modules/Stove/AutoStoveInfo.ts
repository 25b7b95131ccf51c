import { qualityOfPiece, type ShownPiece } from "#game";

/** Of automatic refining, in which the furnace makes equipment in batches. Attribute 0 means "any". */
export const defaultSettings = () => ({
  /** Pieces per batch. */
  autoMaxCount: 1,
  /** Minimum quality of the pieces that are kept. The server also keeps those that are better than the worn ones. */
  autoQuality: 3,
  autoSAttrType1: 0,
  autoSAttrType2: 0,
  autoSAttrType3: 0,
  autoSAttrType4: 0,
  /**
   * Whether the filter uses attributes 1 and 2 (`isCheck1`), and 3 and 4 (`isCheck2`). A piece must have both
   * attributes of one pair.
   */
  isCheck1: false,
  isCheck2: false,
  /** Whether the settings window always selects the largest batch. */
  isCheckItemMax: false,
});

export type AutoStoveInfo = ReturnType<typeof defaultSettings>;

/** Missing or invalid values are replaced by the defaults. */
export function readSettings(text: string): AutoStoveInfo {
  const settings = defaultSettings();
  try {
    const stored = JSON.parse(text || "{}");
    for (const [name, value] of Object.entries(settings)) {
      // The minimum is 1 for the quality and the batch size, and 0 for attributes.
      const isTooLow = typeof value === "number" && !(stored[name] >= Math.min(value, 1));
      if (typeof stored[name] === typeof value && !isTooLow)
        Object.assign(settings, { [name]: stored[name] });
    }
  } catch {
    console.warn("The stored settings of automatic refining can't be read; the defaults are used.");
  }
  return settings;
}

/** None if one pair accepts any piece: the server would sell pieces that lack the other. */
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

/** The server ignores a pair of zeros. */
export function serverFilter(settings: AutoStoveInfo): Requests["Furnace_SetAutoRefine"]["request"] {
  const { autoMaxCount, autoQuality } = settings;
  const [[autoSAttrType1, autoSAttrType2] = [0, 0], [autoSAttrType3, autoSAttrType4] = [0, 0]] =
    wantedPairs(settings);
  return { autoMaxCount, autoQuality, autoSAttrType1, autoSAttrType2, autoSAttrType3, autoSAttrType4 };
}
