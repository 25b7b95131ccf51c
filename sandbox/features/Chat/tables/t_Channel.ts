import { ChatTypeI } from "../../../../src/GamePackage/Configs/GameDefType/ChatTypeI";
import { opensAt } from "../../../balance";
import { table } from "../../../table";
import { opensAfter } from "../../Shared/opensAfter";

/** The client keeps as many messages per channel as the server. */
const LINES = 30;

/** Seconds between two messages of a player. */
const [IN_PUBLIC, AMONG_FRIENDS] = [10, 3];

const channel = (id: ChatTypeI, chatCd: number) => ({
  id,
  chatCd,
  count: LINES,
  BTcondition: 0,
  openType: 2,
  condition: opensAfter(opensAt.chat),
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
