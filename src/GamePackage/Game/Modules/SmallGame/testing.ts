/*
 * Plays the two small games by tapping the screen, and reads the open view's data to choose each
 * move. The card player taps the most promising free card, the river player turns the solution's
 * tiles one after the other. Both need their view to be open, but the card player also stops when
 * it closes.
 */
import { ViewManager } from "#core";
import { screenCenterOf } from "#game";
import { type ClientDriver, OPENING_SECONDS } from "../../../../../tests/driver/ClientDriver";

function game() {
  const view = ViewManager.getView("Match3GameView");
  if (!view) throw new Error("the card game isn't open");
  return view;
}

function choices() {
  const { slots, table } = game();
  const free = slots.filter((slot) => table.kindAt(slot.index) !== undefined && !table.isCovered(slot));
  const worth = (index: number) => {
    const kind = table.kindAt(index);
    const held = table.handCards.filter((card) => card.kind === kind).length;
    // A held card of the same kind counts 10, a free one 1, including the card itself: two held
    // and three free give 23.
    return 10 * held + free.filter((slot) => table.kindAt(slot.index) === kind).length;
  };
  return free.toSorted((a, b) => worth(b.index) - worth(a.index));
}

export async function playCards(client: ClientDriver, maxCards = 100) {
  for (let i = 0; i < maxCards && ViewManager.isShow("Match3GameView"); i++) {
    // Chosen anew for each tap, since a taken card changes the hand and may uncover others.
    const [best] = choices();
    if (!best) return;
    await client.tapAt(screenCenterOf(game().parts.get(best.index)!));
    await client.wait(0.4);
  }
}

/** Turns tiles until the water has flowed over `tiles` tiles, or reaches the sea. */
export async function leadWater(client: ClientDriver, tiles = 20) {
  const view = ViewManager.getView("YuGameView");
  if (!view) throw new Error("the river puzzle isn't open");
  const { yuData } = view;
  await client.wait(OPENING_SECONDS);
  const route = yuData.solution.map(({ uiIndex }) => uiIndex - 1);
  for (let i = 1; i < Math.min(tiles, route.length - 1); i++)
    for (let turn = 0; turn < 3 && yuData.curIndexList[i] !== route[i + 1]; turn++) {
      // Three quarter turns reach every other angle. The loop ends sooner if the water already
      // flows on to the next tile, which a straight tile also allows at half a turn from
      // `correctAngle`.
      const block = yuData.blockList[route[i]];
      if (!block.canRotate || block.angle === yuData.solution[i].correctAngle) break;
      await client.tapAt(screenCenterOf(view.tiles[route[i]]));
    }
}
