import { SaveTip } from "../../../servers/notices";
import { table } from "../../../table";
import { REWARD_KEPT_TIP } from "../../HeldRewards/heldRewardTip";

/** Short messages from the server to players. Type 1 disappears by itself, others must be closed by a tap. */
export default table({
  key: "code",
  rows: [
    { code: 1, type: 2, content: "恭喜获得新侠客！" },
    { code: 2, type: 1, content: "服务器将在五分钟后维护" },
    { code: 3, type: 2, content: "服务器即将维护，请尽快下线" },
    {
      code: SaveTip.Fails,
      type: 2,
      content: "进度暂时存不下来，请看看磁盘是否已满。\n游戏可以继续，但关掉服务器后，新的进度会丢失。",
    },
    { code: SaveTip.Works, type: 1, content: "进度又能保存了" },
    { code: 6, type: 1, content: "宗门接纳了你的申请" },
    { code: 7, type: 2, content: "你已被逐出宗门，离开满一小时即可加入其他宗门" },
    { code: 8, type: 1, content: "宗主之位已转让给你" },
    { code: REWARD_KEPT_TIP, type: 1, content: "%s暂由驿站代存\n用得上时随邮件送到" },
  ],
});
