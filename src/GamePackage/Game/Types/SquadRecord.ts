import { textOf } from "../../Configs/DynamicConfigData";

/** A loadout of skills, pets or treasures. Updates and their replies always contain the whole loadout. */
export type SquadRecord = Records["SquadRecord"];

/** `oldId` in an update that creates a new loadout. */
export const NEW_PLAN = 0;

/** Not escaped for markup. */
export function planName({ id, name }: Pick<SquadRecord, "id" | "name">) {
  return name || textOf(`skill_Plan_title${id}`);
}
