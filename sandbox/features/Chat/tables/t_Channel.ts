import { ChatTypeI } from "../../../../src/GamePackage/Configs/GameDefType/ChatTypeI";
import { opensAt } from "../../../balance";
import { table } from "../../../table";
import { opensAfter } from "../../Shared/opensAfter";

/** Messages kept by the server and by the client. */
const COUNT = 30;

/** Seconds between two messages of a player. */
const [IN_PUBLIC, AMONG_FRIENDS] = [10, 3];

const channel = (id: ChatTypeI, chatCd: number) => ({
  id,
  chatCd,
  count: COUNT,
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
