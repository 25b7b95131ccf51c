/*
 * Turns each grade into a gift row that sells it, in the order of the list.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { PrivilegeCardType } from "../../../../src/GamePackage/Configs/GameDefType/PrivilegeCardType";
import { opensAt } from "../../../balance";
import { diamonds, gift, openFromChapter, valuesOf } from "../../Gift/giftFormat";
import { DIAMONDS_PER_YUAN } from "../../Recharge/prices";
import { cardPictures, gradeBefore, grades } from "../cards";

export default grades.map((grade, i) => {
  // With `days` at 0 a permanent card's stated value leaves out its daily diamonds, as they have
  // no fixed total. The monthly card counts 30 * 100 = 3000 on top of those paid at once.
  const { id, card, name, motto, price, days = 0, daily = 0 } = grade;
  const [bgIcon, bg] = cardPictures[card] ?? [];
  const atOnce = price * DIAMONDS_PER_YUAN;
  // `preId` links a grade to the one before it, 0 for the first.
  return gift(ActivityType.Privilege, id, name, price, [diamonds(atOnce)], {
    desc: motto,
    extras: [daily && `每日再领${daily}元宝`, days ? `有效期${days}天` : "永久有效"]
      .filter(Boolean)
      .join("\n"),
    sort: i + 1,
    preId: gradeBefore(grade)?.id ?? 0,
    ...openFromChapter(card === PrivilegeCardType.k_Research ? opensAt.research : 0),
    ...valuesOf(price, [diamonds(atOnce + days * daily)]),
    bg,
    bgIcon,
    txt: card === PrivilegeCardType.k_Fight ? `cardGrade${id}` : "",
    float: 1,
  });
});
