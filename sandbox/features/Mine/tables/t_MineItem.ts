import { table } from "../../../table";
import { ITEM_CODE } from "../../Bag/itemRows";

/**
 * `highcore`: limit up to which free tools of this kind arrive, without bonuses. `adnumber`: videos per day. `add`: how
 * many tools each video gives.
 */
const tool = (id: number, itemCode: number, highcore: number, add: number) => ({
  id,
  itemCode,
  highcore,
  adnumber: 3,
  add,
});

export default table({
  key: "id",
  refers: { itemCode: "t_item" },
  rows: [tool(1, ITEM_CODE.shovel, 120, 20), tool(2, ITEM_CODE.rocket, 0, 2), tool(3, ITEM_CODE.bomb, 0, 2)],
});
