import { table } from "../../../table";
import { GENERAL } from "../../Bag/items";

/** `adnumber` videos a day bring `add` each. */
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
  rows: [tool(1, GENERAL.shovel, 120, 20), tool(2, GENERAL.rocket, 0, 2), tool(3, GENERAL.bomb, 0, 2)],
});
