/*
 * Turns each elixir into an item of the bag, under the same code that `t_InternalDan` uses as its
 * id.
 */
import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item, SOURCE } from "../../Bag/itemRows";
import { elixirs } from "../elixirs";

/**
 * The chapter in the description is the one from which `eachPerDay` counts the grade.
 */
export default elixirs.map(({ code, name, quality, raises, from }) =>
  item(code, name, quality, "elixir", `吸收后永久提升${raises}。通关第${from}关后挂机可得。`, {
    icon: `elixir${code}`,
    type: ItemType.InternalDan,
    category: BagType.InternalDan,
    source: [SOURCE.idle],
    jump: SOURCE.elixirs,
  }),
);
