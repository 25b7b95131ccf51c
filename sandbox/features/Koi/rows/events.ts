/*
 * Gives the lamp event its entry among the timed events, showing up to three of the grand prizes
 * from the last count.
 */
import { KOI_MODULE } from "../../../../src/GamePackage/Game/Modules/Koi/sharedWithServer";
import type { TimedEvent } from "../../Activity/event";
import { counts } from "../lampBingoPrizes";

const [, greatPrizes] = counts.at(-1)!;

export default [
  {
    name: "锦鲤连线",
    module: KOI_MODULE,
    side: 3,
    members: { KoiDraw: { activitymark: 1, sort: 50, remindType: 1, prizes: greatPrizes.slice(0, 3) } },
  },
] satisfies TimedEvent[];
