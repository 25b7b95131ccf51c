import { textOf } from "../../Configs/DynamicConfigData";

/** A named plan of skills, pets or treasures. An update sends it whole, and its reply replaces it whole. */
export type SquadRecord = Records["SquadRecord"];

/** The `oldId` of an update that makes a new plan. */
export const NEW_PLAN = 0;

/** What the player has called a plan, or else its number in words. Not escaped. */
export function planName({ id, name }: Pick<SquadRecord, "id" | "name">) {
  return name || textOf(`skill_Plan_title${id}`);
}
