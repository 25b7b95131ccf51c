/** The activities that run for a player. A feature starts and ends its own; the client hears of each exactly once. */
import { memory, type Player } from "#rules";

type Activity = Records["PActivity_Info"];

export const running = memory("Activity", () => ({ byId: {} as Record<number, Activity> }));

/** Starts an activity, or changes the one with its id. `showContent.moduleOpen` names the module that gates it. */
export function runActivity(
  player: Player,
  activity: Omit<Activity, "showContent"> & { showContent: object },
) {
  const { byId } = running(player);
  const record = { ...activity, showContent: JSON.stringify(activity.showContent) };
  const known = byId[record.id];
  if (JSON.stringify(known) === JSON.stringify(record)) return;
  byId[record.id] = record;
  player.push("Activity_ActivityInfo", known ? { updateData: [record] } : { addData: [record] });
}

export function endActivity(player: Player, id: number) {
  const { byId } = running(player);
  if (byId[id]) player.push("Activity_ActivityInfo", { delData: [byId[id]] });
  delete byId[id];
}
