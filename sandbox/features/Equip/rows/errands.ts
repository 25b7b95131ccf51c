import { goods } from "../../../catalogue";
import { once, spending } from "../../MainTask/errands";

export default [once("washing", "洗炼装备%s次", spending(goods.washStones))];
