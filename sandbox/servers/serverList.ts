import { ServerStatus } from "../../src/LoginPackage/servers";

/** An entry of the list from which players choose a game server. All of these servers run in the same process. */
export interface ServerEntry {
  id: number;
  name: string;
  health: ServerStatus;
  /** Servers that were merged into this one, each with the number under which it was created. */
  merged?: { server_id: number; unit_server_id: number; name: string }[];
}

const NAMES =
  "云起 听雨 问剑 踏雪 观澜 长风 流萤 归鹤 望舒 惊鸿 折桂 拂晓 松涛 沧海 明月 飞霜 青崖 星河 烟波 落霞".split(
    " ",
  );

const HEALTH: Record<number, ServerStatus> = {
  4: ServerStatus.Full,
  7: ServerStatus.Maintenance,
  19: ServerStatus.New,
  20: ServerStatus.OpeningSoon,
};

/** Merged into server 1, as happens when servers have few players. */
const MERGED = [2, 3];

export const gameServers: ServerEntry[] = NAMES.map((name, index) => ({
  id: index + 1,
  name,
  health: HEALTH[index + 1] ?? ServerStatus.Smooth,
})).filter(({ id }) => !MERGED.includes(id));

gameServers[0].merged = MERGED.map((id) => ({ server_id: id, unit_server_id: id, name: NAMES[id - 1] }));

/** Servers on each page of the list. */
export const REGION_SIZE = 10;

/** Increase it with every change of the list: clients keep their copy until then. */
export const SERVER_LIST_VERSION = 2;

/** Rows of `t_TipsContent` that tell players that their progress can't be saved, and later that it is saved again. */
export enum SaveTip {
  Fails = 4,
  Works = 5,
}

/** Value of a notice's `status`: the screen on which it appears. */
enum NoticeBoard {
  Login = 6,
  Game = 10,
}

/** The client expects the two characters "\n" between lines. */
const joinLines = (...all: string[]) => all.join("\\n");
const heading = (text: string) => `[size=28][color=#B02C1C]${text}[/color][/size]`;

const gameNotice = (title: string, subtitle: string, image_name: string, ...content: string[]) => ({
  status: NoticeBoard.Game,
  title,
  subtitle,
  image_name,
  content: joinLines(...content),
});

export const notices = [
  {
    status: NoticeBoard.Login,
    title: "欢迎",
    content: joinLines(
      heading("炉火已旺，江湖初开"),
      "少侠远道而来，先在炉里炼一把趁手的剑吧。",
      "· 侠客自己闯关，离开时也不停步",
      "· 炼出更好的装备就换上，旧的卖掉换金币和经验",
      "· 金币用来练功，也用来给熔炉添柴",
      "· 不知做什么时，点一下右下角的任务",
      "本世界只在你自己的机器上运行，进度存于本地。",
    ),
  },
  {
    status: NoticeBoard.Login,
    title: "更新",
    content: joinLines(
      heading("近日变化"),
      "· 新服“烟波”开放",
      "· 山路已修到第300关",
      "· 领地里立起了试炼塔",
      "· 坐骑、法宝和同伴都能随你上路",
      "· 可以聊天了，擂台已经开锣，宗门也开山收徒",
    ),
  },
  gameNotice(
    "江湖快讯",
    "铁匠铺招学徒",
    "smithy",
    "每日开炉，必有所得。炼出的旧装备可以直接卖给掌柜。",
    "熔炉等级越高，越容易炼出好东西，别忘了添柴。",
  ),
  gameNotice(
    "试炼塔",
    "塔上夜夜有灯",
    "tower",
    "领地里的试炼塔一层难过一层。",
    "登得越高，每天能领的奖励越多。",
  ),
  gameNotice(
    "见面礼",
    "掌柜的一点心意",
    "gift",
    "在设置里点“兑换码”，输入 JIANGHU。",
    "礼物会寄到邮箱，每位少侠限领一次。",
  ),
];
