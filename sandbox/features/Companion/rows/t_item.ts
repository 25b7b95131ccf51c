import { item } from "../../Bag/itemRows";

// Shown as the reward if a new companion doesn't come from an item. Never in a bag.
export default [item(60_006, "新的随身之物", 3, "gift", "随等级解锁的坐骑、法宝或背饰", { isShow: 0 })];
