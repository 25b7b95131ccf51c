/*
 * Offers the blessing pack, a single gift with id 1 that contains 680 diamonds and is tagged as
 * once only.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { diamonds, gift, Tag } from "../../Gift/giftFormat";

export default [
  gift(ActivityType.WishGift, 1, "长明祝福", 68, [diamonds(680)], {
    desc: "一盏灯，长明不灭",
    extras: "三种祝福永久生效\n每日自动获得经验",
    tag: Tag.Once,
    bg: "gold",
    bgIcon: "lamp",
    float: 1,
  }),
];
