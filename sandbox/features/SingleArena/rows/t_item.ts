import { iconOfAward } from "../../Appearance/looks";
import { item, SOURCE } from "../../Bag/items";
import { titles } from "../titles";

export default titles.flatMap((title) =>
  title.itemId
    ? [
        item(
          title.itemId,
          `称号·${title.name}`,
          title.color,
          "appearance",
          "点击头像进入设置，在外观中激活",
          {
            ...{ icon: iconOfAward(title), source: [SOURCE.arena], jump: SOURCE.settings },
          },
        ),
      ]
    : [],
);
