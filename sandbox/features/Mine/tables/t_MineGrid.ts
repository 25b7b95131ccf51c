import { table } from "../../../table";
import { BRICKS, type Prize, ROOMS } from "../buriedPrizes";

interface Cell extends Record<string, unknown> {
  id: number;
  /** A room's shape; 0 for a brick. */
  type: number;
  /** The prizes in a room's slots. */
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
