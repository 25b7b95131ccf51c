import { equipment } from "./equipment";
import { boss, fights } from "./fights";
import { fishing } from "./fishing";
import { guild } from "./guild";
import { hero } from "./hero";
import { automaticRefining, refining } from "./makeEquipment";
import { manor } from "./manor";
import { parking } from "./parking";
import type { Routines } from "./Routine";
import { redDots } from "./redDots";
import { rewards, task } from "./rewards";
import { companions } from "./summonsAndCompanions";

/** They take turns: first those for the main task, then the one that has waited longest. */
export const occasionalRoutines: Routines = {
  ...fishing,
  ...guild,
  ...manor,
  ...parking,
  redDots,
  ...fights,
};

/** By priority. Add one for each feature that players use. */
export const routines: Routines = {
  task,
  automaticRefining,
  boss,
  ...rewards,
  ...equipment,
  ...hero,
  ...companions,
  ...occasionalRoutines,
  refining,
};
