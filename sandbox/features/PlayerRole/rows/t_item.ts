/*
 * Turns each hero into two item rows: the card, with the model as its icon, and the pieces that
 * stage-ups cost, with the token as theirs.
 */
import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item, SOURCE } from "../../Bag/itemRows";
import { heroes } from "../heroes";

export default heroes.flatMap(({ name, model, quality, card, pieces, token }) => [
  item(card, name, quality, "hero", `${name}加入你的旅途`, {
    type: ItemType.Role,
    icon: model,
    iconType: 1,
    isShow: 0,
  }),
  item(pieces, `${name}信物`, quality, "jadePendant", `${name}突破时需要`, {
    type: ItemType.RolePieces,
    icon: token,
    source: [SOURCE.tower],
    jump: SOURCE.heroes,
  }),
]);
