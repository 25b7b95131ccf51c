/** How fish are shown. */
import type { FishRecord } from "./FishWikiModel";

/** Large, and as it hangs on the hook or as an outline. */
export const fishPicture = (fishId: number, look: "" | "_leap" | "_unknown" = "") =>
  `UI/Fish/${fishId}${look}.png`;

const UNITS_PER_KILO = 10_000;

/** Two decimals, the rest cut off. */
export const floorToHundredths = (value: number) => Math.floor(value * 100) / 100;

export const kilosOf = ({ weight }: FishRecord) => floorToHundredths(weight / UNITS_PER_KILO);
