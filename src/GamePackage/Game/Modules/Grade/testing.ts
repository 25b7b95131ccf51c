/*
 * Lets tests advance a grade: by raising a task's counter on the server, or by training attack
 * until the experience is full.
 */
import { FightAttrType, ModelManager, RecordType } from "#game";
import { type CounterName, increaseCounter } from "#rules";
import type { Client } from "../../../../../tests/client";

export const finishGradeTask = (client: Client, { recordType, count }: Tables["t_GradeTask"]) =>
  client.onServer((player) => increaseCounter(player, RecordType[recordType] as CounterName, count));

export async function gatherQi(client: Client) {
  await client.give("Gold", 1e9);
  // Each request is awaited, so the percentage is read again after its reply.
  while (ModelManager.GradeModel.getExpPercent() < 100)
    await client.request("Role_AttrLevelUp", { id: FightAttrType.attack, level: 3 });
}
