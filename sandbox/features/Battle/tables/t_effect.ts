/*
 * Turns the skills' effect lists into one table per list, named after the effect id of its first
 * row.
 */
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { effectLists, soundRows, trailRows } from "../skills/animationAndSoundRows";

/** The first row of each list controls the hits. */
export default Object.fromEntries(effectLists.map((rows) => [rows[0].effectId, rows]));

export const t_extraEffect = table({ key: "id", rows: trailRows });

/**
 * Features may add sounds, but only with the columns of `soundRows`.
 */
export const t_SoundSkill = table({
  key: "id",
  byColumn: true,
  rows: [...soundRows, ...(await rowsFromFeatures<(typeof soundRows)[number]>("t_SoundSkill"))],
});
