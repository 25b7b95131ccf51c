import { item } from "../../Bag/items";

// Nobody ever holds it: the client names it as the reward when a level has brought a new companion.
export default [item(60_006, "新的随身之物", 3, "gift", "随等级解锁的坐骑、法宝或背饰", { isShow: 0 })];
