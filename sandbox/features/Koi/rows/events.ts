import { KOI_MODULE } from "../../../../src/GamePackage/Game/Modules/Koi/sharedWithServer";
import type { TimedEvent } from "../../Activity/event";

export default [
  {
    name: "锦鲤连线",
    module: KOI_MODULE,
    side: 3,
    members: { KoiDraw: { activitymark: 1, sort: 50, remindType: 1 } },
  },
] satisfies TimedEvent[];
