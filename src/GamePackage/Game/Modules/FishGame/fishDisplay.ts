/*
 * Builds the paths of fish pictures and converts stored weights to kilos.
 */
import type { FishRecord } from "./FishWikiModel";

/** `_leap`: on the hook. `_unknown`: a silhouette. */
export const fishPicture = (fishId: number, look: "" | "_leap" | "_unknown" = "") =>
  `UI/Fish/${fishId}${look}.png`;

const UNITS_PER_KILO = 10_000;

export const floorToHundredths = (value: number) => Math.floor(value * 100) / 100;

/**
 * Cuts instead of rounding: 43,290 is 4.329 and becomes 4.32.
 */
export const kilosOf = ({ weight }: FishRecord) => floorToHundredths(weight / UNITS_PER_KILO);
