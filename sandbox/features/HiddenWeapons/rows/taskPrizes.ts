import { backDecorations } from "../backDecorations";
import { taskPrizes } from "../Companion";
import { hiddenWeapons } from "../hiddenWeapons";

export default [hiddenWeapons, backDecorations].flatMap(taskPrizes);
