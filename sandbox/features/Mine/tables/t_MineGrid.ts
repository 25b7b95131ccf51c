import { table } from "../../../table";
import { BRICKS, type Prize, ROOMS } from "../buriedPrizes";

interface Cell extends Record<string, unknown> {
  id: number;
  /** If the mine's cell is a room: the room's shape. */
  type: number;
  /** If the mine's cell is a room: the prizes in its slots. */
  dropicon: Prize[];
  /** If the mine's cell is a brick: the prize in it. */
  slotIcon: Prize | "";
}

export default table<Cell>({
  key: "id",
  rows: [
    ...BRICKS.map(({ id, prize }): Cell => ({ id, type: 0, dropicon: [], slotIcon: prize ?? "" })),
    ...ROOMS.map(({ id, shape, prizes }): Cell => ({ id, type: shape, dropicon: prizes, slotIcon: "" })),
  ],
});
