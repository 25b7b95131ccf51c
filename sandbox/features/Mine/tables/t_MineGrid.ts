/*
 * Puts bricks and rooms into one table, so their ids must not overlap. A brick has type 0 and at
 * most one prize, a room its shape and a list.
 */
import { table } from "../../../table";
import { BRICKS, type Prize, ROOMS } from "../buriedPrizes";

interface Cell extends Record<string, unknown> {
  id: number;
  type: number;
  dropicon: Prize[];
  /** The prize in a brick. */
  slotIcon: Prize | "";
}

export default table<Cell>({
  key: "id",
  rows: [
    ...BRICKS.map(({ id, prize }): Cell => ({ id, type: 0, dropicon: [], slotIcon: prize ?? "" })),
    ...ROOMS.map(({ id, shape, prizes }): Cell => ({ id, type: shape, dropicon: prizes, slotIcon: "" })),
  ],
});
