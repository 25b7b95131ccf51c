/*
 * Compares two sets of attributes and returns the changed ones among ids 1 to 10, in order of id,
 * as a name and a signed text.
 */
import { textOf } from "../../../Configs/DynamicConfigData";

/** By `FightAttrType`. */
export type Attributes = Readonly<Record<number, { value: number | string } | undefined>>;

export type AttributeChange = [name: string, change: string];

const LAST_SHOWN_ID = 10;

export function attributeChanges(before: Attributes, now: Attributes) {
  const changes: AttributeChange[] = [];
  for (let id = 1; id <= LAST_SHOWN_ID; id++) {
    const attribute = now[id];
    // From 120 to 100 gives -20. Without an earlier value 50 gives +50, and an attribute absent
    // from now counts as unchanged.
    const change = attribute ? Number(attribute.value) - Number(before[id]?.value ?? 0) : 0;
    if (!change) continue;
    const name = textOf(`common_fightAttr${id}`);
    if (name) changes.push([name, change > 0 ? `+${change}` : String(change)]);
    else console.warn(`attribute ${id} has no name`);
  }
  return changes;
}
