/** Rows of `t_TipsContent` that tell players that their progress can't be saved, and later that it is saved again. */
export enum SaveTip {
  Fails = 4,
  Works = 5,
}

/** A notice's `status`: the screen on which it appears. */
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
      "本世界和你的进度都存在启动游戏的机器上。",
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
