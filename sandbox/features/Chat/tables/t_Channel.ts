import { ChatTypeI } from "../../../../src/GamePackage/Configs/GameDefType/ChatTypeI";
import { ModuleOpenConditionType } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { opensAt, taskAfter } from "../../../balance";
import { table } from "../../../table";

/** As long as anything is kept, by anybody. */
const LINES = 30;

/** Seconds between two lines of one player. */
const [IN_PUBLIC, AMONG_FRIENDS] = [10, 3];

const channel = (id: ChatTypeI, chatCd: number) => ({
  ...{ id, chatCd, count: LINES, BTcondition: 0, openType: 1 },
  condition: [{ type: ModuleOpenConditionType.MainTask, val: taskAfter(opensAt.chat) }],
});

export default table({
  key: "id",
  rows: [
    channel(ChatTypeI.World, IN_PUBLIC),
    channel(ChatTypeI.Guild, AMONG_FRIENDS),
    channel(ChatTypeI.PrivateChat, AMONG_FRIENDS),
    channel(ChatTypeI.world2, IN_PUBLIC),
    channel(ChatTypeI.System, IN_PUBLIC),
    channel(ChatTypeI.SceneBoss, AMONG_FRIENDS),
  ],
});
