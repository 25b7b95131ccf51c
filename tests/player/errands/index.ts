import { companions } from "./companions";
import type { Errands } from "./Errand";
import { equipment } from "./equipment";
import { fights } from "./fights";
import { hero } from "./hero";
import { refining } from "./refining";
import { rewards } from "./rewards";

/** All that the simulated player sets out to do, the most pressing first. A feature that players use gets an entry. */
export const errands: Errands = { ...rewards, ...equipment, ...hero, ...companions, ...fights, ...refining };
