/*
 * Plays the mine in tests by tapping the screen. Each step comes from `nextDigStep`, which reads
 * the grid in the model, and `useTool` turns it into a tap on the tool's button, if it needs one,
 * and a tap on the cell. MineView must be open, as places are looked up in its grid panel.
 */
import { ViewManager } from "#core";
import { GROUND_COLUMNS, type MineItemType, ModelManager, SHOVEL, screenCenterOf, toolCount } from "#game";
import { type DigStep, nextDigStep, openSlots } from "../../../../../sandbox/features/Mine/autoDig";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { pointOn } from "../../Digging/testing";
import { slotPart } from "./mineGroundStyle";

function mine() {
  const view = ViewManager.getView("MineView");
  if (!view) throw new Error("the mine isn't open");
  return view.ui.gridPanel;
}

export const pointOf = (place: number) => pointOn(mine(), place);

export async function takePrize(client: ClientDriver, place: number, slot: number) {
  // Parts are numbered over the whole depth: at depth 3, place 2 is part 3 * GROUND_COLUMNS + 2.
  const room = mine().bindObj.renderer.partAt(ModelManager.MineModel.depth * GROUND_COLUMNS + place);
  const prize = slotPart(room, slot);
  if (prize) await client.tapAt(screenCenterOf(prize));
}

async function useTool(client: ClientDriver, { place, tool }: DigStep) {
  if (tool !== SHOVEL) await client.tap("MineView", `gridPanel.tools.btn_tool${tool as 2 | 3}`);
  await client.tapAt(pointOf(place));
}

/** Where it opens the most cells. */
export async function blast(client: ClientDriver, tool: MineItemType) {
  const step = nextDigStep(ModelManager.MineModel.grids, (one) => one === tool, true);
  if (step) await useTool(client, step);
}

/** Towards prizes. */
export async function digWithFinger(client: ClientDriver, steps: number, tools: MineItemType[] = [SHOVEL]) {
  for (let step = 0; step < steps; step++) {
    // Prizes opened by the step before are taken before the next one is planned. Those opened by
    // the last step stay in the ground.
    for (const { place, slot } of openSlots(ModelManager.MineModel.grids))
      await takePrize(client, place, slot);
    const has = (tool: MineItemType) => tools.includes(tool) && toolCount(tool) > 0;
    const next = nextDigStep(ModelManager.MineModel.grids, has, true);
    if (!next) return;
    await useTool(client, next);
    await client.wait(next.tool === SHOVEL ? 0.4 : 1.5);
  }
}
