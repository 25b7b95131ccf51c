/*
 * Plays the den by itself for tests and example screens. `digUntilMarten` looks for the marten in
 * the model, and as long as there is none, taps the place that `nextPlace` picks and waits for the
 * result.
 */
import { ViewManager } from "#core";
import { denRefusal, isBrick, isDenBeast, MARTEN_ID, ModelManager, SHOVEL } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { pointOn } from "../../Digging/testing";

export function pointOf(place: number) {
  const view = ViewManager.getView("TunnelView");
  if (!view) throw new Error("the den isn't open");
  return pointOn(view.ui.gridPanel, place);
}

/** Prizes first, then bricks from the top, then animals. */
export function nextPlace() {
  const { grids } = ModelManager.TunnelModel;
  const isFree = (place: number) => !denRefusal(grids, place, SHOVEL);
  const find = (matches: (id: number) => boolean) =>
    grids.findIndex(({ id = 0 }, index) => matches(id) && isFree(index));
  const candidates = [
    find((id) => id > 3 && id < MARTEN_ID),
    find(isBrick),
    find((id) => isDenBeast(id) && id !== MARTEN_ID),
  ];
  // `findIndex` gives -1 for a group without a match, so [-1, 7, 3] leads to place 7. With no
  // match at all, the result is undefined.
  return candidates.find((place) => place >= 0);
}

export async function digUntilMarten(client: ClientDriver, maxTaps = 100) {
  for (let tap = 0; tap < maxTaps; tap++) {
    const marten = ModelManager.TunnelModel.grids.findIndex(({ id }) => id === MARTEN_ID);
    if (marten >= 0) return marten;
    const place = nextPlace();
    // Nothing is left to tap with a shovel, so the caller gets undefined, as after `maxTaps`.
    if (place === undefined) return;
    await client.tapAt(pointOf(place));
    await client.wait(0.4);
  }
}
