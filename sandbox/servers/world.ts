import { Health } from "../../src/LoginPackage/servers";

/** A game server of the list. All of them run in the same process. */
export interface GameServer {
  id: number;
  name: string;
  health: Health;
  /** Servers that moved in here, with the unit they were founded on. */
  merged?: { server_id: number; unit_server_id: number; name: string }[];
}

const NAMES =
  "云起 听雨 问剑 踏雪 观澜 长风 流萤 归鹤 望舒 惊鸿 折桂 拂晓 松涛 沧海 明月 飞霜 青崖 星河 烟波 落霞".split(
    " ",
  );

const HEALTH: Record<number, Health> = {
  4: Health.Full,
  7: Health.Maintenance,
  19: Health.New,
  20: Health.OpeningSoon,
};

/** Three of the twenty share a host, as they do once a server has grown quiet. */
const MERGED = [2, 3];

export const gameServers: GameServer[] = NAMES.map((name, index) => ({
  id: index + 1,
  name,
  health: HEALTH[index + 1] ?? Health.Smooth,
})).filter(({ id }) => !MERGED.includes(id));

gameServers[0].merged = MERGED.map((id) => ({ server_id: id, unit_server_id: id, name: NAMES[id - 1] }));

/** Servers per page of the list. */
export const REGION_SIZE = 10;

/** Goes up with every change of the list above; clients keep what they have until then. */
export const SERVER_LIST_VERSION = 2;

/** Where a notice appears. */
enum NoticeBoard {
  Login = 6,
  Game = 10,
}

/** Lines are separated by a backslash and an "n". */
export const notices = [
  {
    status: NoticeBoard.Login,
    title: "欢迎",
    content:
      "[size=26]炉火已旺，江湖初开[/size]\\n少侠远道而来，先到铁匠铺领一把趁手的剑吧。\\n本世界只在你自己的机器上运行，进度存于本地。",
  },
  {
    status: NoticeBoard.Login,
    title: "更新",
    content: "[size=26]近日变化[/size]\\n· 新服「烟波」开放\\n· 「流光」灯会的灯笼更亮了",
  },
  {
    status: NoticeBoard.Game,
    title: "江湖快讯",
    subtitle: "铁匠铺招学徒",
    content: "每日开炉，必有所得。炼出的旧装备可以直接卖给掌柜。",
    image_name: "",
  },
];
