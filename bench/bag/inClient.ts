/*
 * Opens a bag of 1,000 items twenty times and scrolls through its list, then prints the results as
 * one line of JSON. Times are divided by the length of a frame, so 1 means a whole frame. All
 * steps share one client: the pack is filled before the first opening, and the last window stays
 * open for the scrolling.
 */
import "../../tests/setup";
import { ViewManager } from "#core";
import { Clock } from "#engine";
import { BagType, DynamicConfigData, ItemType, ModelManager } from "#game";
import { startClient } from "../../tests/client";
import { FRAME_MS, timeOf } from "../timing";

const ITEMS = 1000;
const ROW_HEIGHT = 122;
/** Until the window has opened and its list is filled. */
const OPENING_FRAMES = 15;

const timeInFrames = (work: () => unknown) => timeOf(work) / FRAME_MS;
/**
 * With an even count this is the upper of the two middle values: index 2 of 4.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1];
const tick = () => Clock.tick(FRAME_MS / 1000);

const client = await startClient();
await client.enter("oneHour");
await client.stopFighting();
const rows = Object.values(DynamicConfigData.t_item).filter(
  ({ isShow, type }) => isShow && type !== ItemType.Role,
);
const items = Array.from({ length: ITEMS }, (_, i) => ({
  id: i + 1,
  type: 3,
  code: rows[i % rows.length].code,
  amount: i + 1,
}));
ModelManager.PackModel.setPack({ type: BagType.Normal, items });

// Once without measuring, because that loads the UI package and the pictures.
await client.open("BagView");
const openings: number[] = [];
for (let round = 0; round < 20; round++) {
  await client.close("BagView");
  openings.push(
    timeInFrames(() => [ViewManager.open("BagView"), Array.from({ length: OPENING_FRAMES }, tick)]),
  );
}

const list = (await client.screen("BagView")).ui.list_bag;
const inView = list.numChildren;
/**
 * A set, so that a row object which is used again counts once.
 */
const built = new Set(list.getRows());
const steps: number[] = [];
for (let y = 0; y < (list.scrollPane?.contentHeight ?? 0); y += ROW_HEIGHT) {
  // Stops in the middle of a row: at 61, 183, 305.
  steps.push(timeInFrames(() => list.scrollPane?.setPosY(y + ROW_HEIGHT / 2)));
  for (const row of list.getRows()) built.add(row);
  await client.wait();
}
const results = { opening: Math.min(...openings), scrolling: median(steps), cells: built.size, inView };
process.stdout.write(`\n${JSON.stringify(results)}\n`, () => process.exit());
