/** Functions that show fish: their pictures and their values. */
import type { FishRecord } from "./FishWikiModel";

/** Returns the large picture of a fish: normal, on the hook (`_leap`), or as a silhouette (`_unknown`). */
export const fishPicture = (fishId: number, look: "" | "_leap" | "_unknown" = "") =>
  `UI/Fish/${fishId}${look}.png`;

const UNITS_PER_KILO = 10_000;

/** Rounds a fish's value down to two decimals. */
export const floorToHundredths = (value: number) => Math.floor(value * 100) / 100;

export const kilosOf = ({ weight }: FishRecord) => floorToHundredths(weight / UNITS_PER_KILO);
