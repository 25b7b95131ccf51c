/** Shortcuts to the next grade. */
import { FightAttrType, ModelManager, RecordType } from "#game";
import { type Deed, did } from "#rules";
import type { Client } from "../../../../../tests/client";

export const finishGradeTask = (client: Client, { recordType, count }: Tables["t_GradeTask"]) =>
  client.onServer((player) => did(player, RecordType[recordType] as Deed, count));

export async function gatherQi(client: Client) {
  await client.give("Gold", 1e9);
  while (ModelManager.GradeModel.getExpPercent() < 100)
    await client.ask("Role_AttrLevelUp", { id: FightAttrType.attack, level: 3 });
}
