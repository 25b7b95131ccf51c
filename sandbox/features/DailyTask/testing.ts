/*
 * Completes tasks for a test by raising the counter of each by its full target.
 */
import { FightAttrType, increaseCounter, type Player, RecordType } from "#rules";

export function finish(
  player: Player,
  tasks: readonly Pick<Tables["t_TaskDaily"], "recordType" | "count">[],
) {
  for (const { recordType, count } of tasks) {
    // This counter also takes the attribute that was trained; attack stands for any.
    const trained = recordType === RecordType.AttrLevelEx ? FightAttrType.attack : undefined;
    // Indexing the numeric enum by value gives the member's name.
    increaseCounter(player, RecordType[recordType] as keyof typeof RecordType, count, trained);
  }
}
