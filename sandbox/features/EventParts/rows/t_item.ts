import { item, SOURCE } from "../../Bag/items";
import { TOKEN } from "../tokens";

const more = { source: [SOURCE.festivals], isShow: 0 };

export default [
  item(TOKEN.hunt, "寻宝令", 5, "huntToken", "在寻宝会上寻宝一次", more),
  item(TOKEN.wish, "许愿笺", 5, "wishSlip", "写下心愿，挂上许愿树", more),
];
