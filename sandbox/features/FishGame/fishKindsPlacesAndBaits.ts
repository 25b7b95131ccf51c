import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { FishName } from "./fishes";

/** `group`: the handbook's group that lists its fish. */
export interface Water {
  id: number;
  group: number;
  name: string;
  /** Level of the fishing rod that unlocks the place. */
  rod: number;
  fish: Species[];
}

interface Species {
  code: number;
  drawing: FishName;
  name: string;
  /** Quality: fish with a higher one bite less often, and are harder to win with the line tension gauge. */
  color: number;
  /** With one star, and with all 15 stars. */
  kilos: [min: number, max: number];
  /** Level of the fishing rod needed to catch it. */
  rod: number;
  attribute: FightAttrType;
  about: string;
}

type Row = [
  drawing: FishName,
  name: string,
  color: number,
  minKilos: number,
  maxKilos: number,
  rod: number,
  about: string,
];

const { attackPercent, hpPercent } = FightAttrType;

function water(id: number, group: number, name: string, rod: number, rows: Row[]): Water {
  const fish = rows.map(([drawing, title, color, minKilos, maxKilos, needs, about], i) => ({
    code: 900_000 + 100 * group + i + 1,
    drawing,
    name: title,
    color,
    about,
    kilos: [minKilos, maxKilos] as Species["kilos"],
    rod: needs,
    attribute: i % 2 ? hpPercent : attackPercent,
  }));
  return { id, group, name, rod, fish };
}

// biome-ignore format: a table
export const waters = [
  water(1, 1, "近海", 1, [
    ["needle", "银针鱼", 2, 0.1, 0.9, 1, "能穿过最密的渔网，却总被自己的好奇心钓住"],
    ["croaker", "小黄鱼", 2, 0.2, 2, 1, "成群结队出门，谁也不肯游在最前面"],
    ["mirror", "圆镜鱼", 3, 0.3, 3, 1, "月亮落进海里的那一晚，它以为来了亲戚"],
    ["puffer", "气鼓鱼", 3, 0.3, 4, 1, "一碰就生气，气完了也不记得为什么"],
    ["grouper", "花石斑", 4, 1, 18, 1, "趴在礁石上晒太阳，一身花斑是晒出来的"],
    ["bighead", "大头鱼", 3, 0.8, 12, 1, "事事都要想明白，想着想着头就大了"],
    ["flounder", "贴沙鱼", 3, 0.5, 8, 1, "平平躺着过日子，两只眼睛都用来看热闹"],
    ["seahorse", "小海马", 5, 0.02, 0.3, 10, "海里也有千里马，只是走得慢些"],
  ]),
  water(2, 2, "深海", 8, [
    ["lantern", "提灯鱼", 3, 0.5, 9, 8, "提着灯走夜路，照亮的全是别人"],
    ["ribbon", "长带鱼", 3, 0.6, 7, 8, "有一回想给自己打个结，三天才解开"],
    ["blueback", "蓝背鱼", 3, 0.4, 6, 8, "背上藏着一片海，肚皮留给了云"],
    ["kite", "纸鸢鱼", 4, 6, 90, 8, "线断了，风筝落进海里，接着飞"],
    ["ironhead", "铁头鲨", 5, 30, 400, 10, "撞过三条船，至今觉得是船没有让路"],
    ["sunfish", "翻车鱼", 4, 40, 900, 12, "前半条长得很认真，后半条还没想好"],
    ["eel", "黑烟鳗", 4, 0.8, 14, 14, "一溜烟就不见了，连影子也没追上它"],
    ["swordfish", "剑嘴鱼", 6, 50, 500, 17, "练了一辈子剑，只会直刺这一招"],
  ]),
  water(3, 4, "远岛", 18, [
    ["flying", "飞浪鱼", 4, 0.3, 2, 18, "三丈之内是鸟，三丈之外还是鱼"],
    ["peacock", "彩屏鱼", 4, 0.4, 3, 18, "天天对着珊瑚开屏，珊瑚从来不鼓掌"],
    ["coralbird", "珊瑚雀", 4, 0.05, 0.6, 18, "住在珊瑚枝头，每天清早吐泡泡报晓"],
    ["crescent", "月牙蝶", 5, 0.2, 2, 20, "初一出生，到十五也没有长圆"],
    ["tiger", "虎纹鱼", 5, 2, 40, 24, "方圆十里的虾蟹见了它，都说自己只是路过"],
    ["goldscale", "金鳞鱼", 6, 1, 30, 28, "鳞片值钱，所以从不肯在当铺门口露面"],
    ["whitebeard", "白须鱼", 6, 8, 120, 34, "记得每一个放走过它的人"],
    ["whale", "听潮鲸", 7, 900, 9000, 42, "一生只唱一首歌，唱完一遍要一百年"],
  ]),
];

/** The weekend contest. Its fish only bite on the contest's baits, at any place. */
export const contest = {
  type: ActivityType.FishGameRank,
  // biome-ignore format: a table
  ...water(0, 3, "鱼王争霸", 1, [
    ["redrobe", "红袍鱼", 5, 1, 20, 1, "出场总要换一身新袍子，水里也不怕湿"],
    ["armoured", "铁甲鱼", 5, 3, 60, 1, "盔甲穿得太久，忘了怎么脱"],
    ["jadebelt", "玉带鱼", 6, 2, 30, 1, "腰缠玉带，见了谁都先点点头"],
    ["thunder", "雷纹鱼", 6, 2, 45, 1, "下雨天最精神，打雷时跟着一起喊"],
    ["cloudtail", "云尾鱼", 7, 1, 25, 1, "尾巴是从云上借的，到现在没有还"],
    ["frostcrown", "霜冠鱼", 7, 4, 80, 1, "戴着冰做的冠，所以从不去暖和的地方"],
  ]),
};

export const allFish = [...waters, contest].flatMap((one) => one.fish);

export const BAITS = { worm: 900_001, hopper: 900_002, golden: 900_003, silver: 900_004 };
