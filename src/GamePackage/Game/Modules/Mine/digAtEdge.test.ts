/*
 * Checks in a running client that the digging figure isn't placed beyond the left or right edge of
 * the ground. Each case writes a ground to the server's player, reloads it into the client, taps a
 * brick in the outermost column and reads the figure's position soon afterwards.
 */
import { beforeAll, expect, test } from "vitest";
import { CELL_SIZE, DUG_CELL, GROUND_CELLS, GROUND_COLUMNS, PLAIN_BRICK } from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { shaft } from "../../../../../sandbox/features/Mine/shaft";
import { playing } from "../../../../../tests/client";
import { pointOf } from "./testing";

const client = playing("oneHour");

beforeAll(async () => {
  await client.stopFighting();
  await client.command("Chapters", opensAt.mine + 1);
});

/**
 * Counts row by row from 0: with 6 columns, column 5 in row 3 is place 23.
 */
const at = (column: number, row: number) => column + GROUND_COLUMNS * row;

test.each([
  ["left", at(0, 3), [at(1, 3), at(5, 2)]],
  ["right", at(5, 3), [at(5, 4), at(0, 4)]],
])("at the %s edge of the mine the digging figure stays inside the ground", async (_edge, place, open) => {
  client.onServer((player) => {
    // Only the listed cells are dug; all others are plain bricks, so the figure has few places to
    // stand.
    shaft(player).cells = Array.from({ length: GROUND_CELLS }, (__, cell) =>
      open.includes(cell) ? { id: DUG_CELL, flag: true } : { id: PLAIN_BRICK },
    );
  });
  await client.comeBack();
  await client.open("MineView");
  await client.tapAt(pointOf(place));
  await client.wait(0.1);
  const figures = client.find("MineView", "gridPanel.gridEffctLoader").node.children.map(({ x }) => x);
  // Without this, an effect layer with no figure at all would pass the next check.
  expect(figures.length).toBeGreaterThan(0);
  expect(figures.filter((x) => x < 0 || x > GROUND_COLUMNS * CELL_SIZE)).toEqual([]);
  await client.close("MineView");
});
