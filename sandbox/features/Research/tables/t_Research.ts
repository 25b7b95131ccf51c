import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { ResearchEffectType as Effect } from "../../../../src/GamePackage/Configs/GameDefType/ResearchEffectType";
import { curve } from "../../../balance";
import { table } from "../../../table";

interface Subject {
  name: string;
  text: string;
  effect: Effect;
  attribute?: FightAttrType;
  /** What each level adds. */
  step: number;
  levels: number;
}

/** The tree from top to bottom; whoever stands below needs the half of all levels above. */
const floors: Subject[][] = [
  [
    {
      name: "吐纳",
      text: "攻击加成%s",
      effect: Effect.Attr,
      attribute: FightAttrType.attackPercent,
      step: 100,
      levels: 5,
    },
  ],
  [
    {
      name: "锻体",
      text: "生命加成%s",
      effect: Effect.Attr,
      attribute: FightAttrType.hpPercent,
      step: 100,
      levels: 5,
    },
    { name: "巧匠", text: "铁锹恢复速度提升%s%%", effect: Effect.IronAxeSpeed, step: 5, levels: 5 },
  ],
  [
    { name: "囊橐", text: "铁锹上限增加%s", effect: Effect.IronAxeLimit, step: 5, levels: 5 },
    { name: "静心", text: "修炼时间缩短%s%%", effect: Effect.ResearchTime, step: 3, levels: 5 },
    { name: "寻脉", text: "密道收益提升%s%%", effect: Effect.MineGain, step: 5, levels: 5 },
  ],
  [
    { name: "勤勉", text: "在线挂机收益提升%s%%", effect: Effect.OnhookOnline, step: 5, levels: 10 },
    { name: "入定", text: "离线挂机收益提升%s%%", effect: Effect.OnhookOffline, step: 5, levels: 10 },
  ],
  [
    {
      name: "凝神",
      text: "暴击增加%s",
      effect: Effect.Attr,
      attribute: FightAttrType.crit,
      step: 50,
      levels: 10,
    },
    {
      name: "破军",
      text: "暴击伤害增加%s",
      effect: Effect.Attr,
      attribute: FightAttrType.critDamage,
      step: 200,
      levels: 10,
    },
  ],
  [
    {
      name: "归元",
      text: "伤害加成%s",
      effect: Effect.Attr,
      attribute: FightAttrType.hurtAdd,
      step: 100,
      levels: 10,
    },
  ],
];

const idOf = (floor: number, place: number) => 1000 * (floor + 1) + place + 1;
const subjects = floors.flatMap((subjects, floor) =>
  subjects.map((subject, place) => ({ ...subject, id: idOf(floor, place), floor: floor + 1 })),
);

/** Minutes and crystals of a level: moments on the first floor, a night on the last. */
const minutes = curve(1, 480, floors.length * 2);
const crystals = curve(20, 5000, floors.length * 2);

export const t_Research = table({
  key: "id",
  rows: subjects.map(({ id, name, floor }) => ({
    id,
    name,
    floor,
    lock: (floors[floor - 2] ?? []).map(({ levels }, place) => ({
      id: idOf(floor - 2, place),
      level: Math.ceil(levels / 2),
    })),
  })),
});

/** By subject and level; a row holds the whole effect of its level. */
export const t_ResearchData = Object.fromEntries(
  subjects.map(({ id, floor, text, effect, attribute, step, levels }, icon) => [
    id,
    Object.fromEntries(
      Array.from({ length: levels }, (_, i) => i + 1).map((level) => {
        const difficulty = 2 * floor - 1 + level / levels;
        return [
          level,
          {
            type: effect,
            para: attribute ? [attribute, step * level] : [step * level],
            text,
            icon: icon + 1,
            time: minutes(difficulty),
            cost: [{ type: GameResType.Money, code: MoneyType.Crystal, amount: crystals(difficulty) }],
          },
        ];
      }),
    ),
  ]),
);

export const t_ResearchConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      adTimes: 5,
      diamondCount: 2,
      price: [{ type: GameResType.Money, code: MoneyType.Diamond, amount: 20 }],
    },
  ],
});
