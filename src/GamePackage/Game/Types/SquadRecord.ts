import { textOf } from "../../Configs/DynamicConfigData";

/** A named loadout of skills, pets or treasures. Updates and their replies always contain the whole loadout. */
export type SquadRecord = Records["SquadRecord"];

/** Value of `oldId` in an update that creates a new loadout. */
export const NEW_PLAN = 0;

/**
 * Returns the name that the player gave a loadout, or else a default name such as 方案一. The name isn't escaped
 * for markup.
 */
export function planName({ id, name }: Pick<SquadRecord, "id" | "name">) {
  return name || textOf(`skill_Plan_title${id}`);
}
