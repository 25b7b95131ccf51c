import { lookOfAward } from "../../Appearance/looks";
import { keeper } from "../prizes";

export default [lookOfAward(keeper)];
