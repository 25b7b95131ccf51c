import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { curve } from "../../../balance";
import { table } from "../../../table";

const { attack, hp, defense, attackPercent, hpPercent, crit, critDamage, hurtAdd, hurtReduce } =
  FightAttrType;

interface Tree {
  money: MoneyType;
  floors: number;
  price: (floor: number) => number;
  /** What the floors give, again and again from the first. */
  gains: { attribute: FightAttrType; value: number }[][];
}

const trees: Tree[] = [
  {
    money: MoneyType.Talent,
    floors: 12,
    price: curve(20, 2000, 12),
    gains: [
      [{ attribute: attack, value: 40 }],
      [
        { attribute: hp, value: 400 },
        { attribute: defense, value: 10 },
      ],
      [
        { attribute: attackPercent, value: 50 },
        { attribute: crit, value: 20 },
        { attribute: hpPercent, value: 50 },
      ],
    ],
  },
  {
    money: MoneyType.TalentBreak,
    floors: 9,
    price: curve(10, 500, 9),
    gains: [
      [{ attribute: hurtAdd, value: 50 }],
      [
        { attribute: critDamage, value: 100 },
        { attribute: hurtReduce, value: 50 },
      ],
      [
        { attribute: attackPercent, value: 100 },
        { attribute: hpPercent, value: 100 },
      ],
    ],
  },
];

/** A talent waits for all of the floor above it. */
const talents = trees.flatMap(({ money, floors, price, gains }, tree) =>
  Array.from({ length: floors }, (_, i) => i + 1).flatMap((floor) => {
    const onFloor = (n: number) => (n < 1 ? [] : gains[(n - 1) % gains.length]);
    const idOf = (n: number, place: number) => 10_000 * (tree + 1) + 10 * n + place + 1;
    return onFloor(floor).map(({ attribute, value }, place) => ({
      talentId: idOf(floor, place),
      type: tree + 1,
      floor,
      lock: onFloor(floor - 1).map((_, above) => idOf(floor - 1, above)),
      attribute,
      value: value * Math.ceil(floor / gains.length),
      cost: { type: GameResType.Money, code: money, amount: price(floor) },
    }));
  }),
);

const LEVELS = 10;

/** By tree, floor and talent. */
export const t_Talent = Object.fromEntries(
  trees.map((_, tree) => {
    const own = talents.filter(({ type }) => type === tree + 1);
    const floors = new Set(own.map(({ floor }) => floor));
    const rows = [...floors].map((floor) => [
      floor,
      Object.fromEntries(
        own
          .filter((talent) => talent.floor === floor)
          .map(({ talentId, type, lock }) => [talentId, { talentId, type, lock }]),
      ),
    ]);
    return [tree + 1, Object.fromEntries(rows)];
  }),
);

export const t_TalentAttr = table({
  key: "talentId",
  rows: talents.map(({ talentId, attribute, value, cost }) => ({
    talentId,
    levelMax: LEVELS,
    initialAtt: [{ id: attribute, value }],
    levelAdd: [{ value }],
    cost: [cost],
  })),
});

export const t_TalentConst = table({
  key: "id",
  rows: [{ id: 0, resetCost: [{ type: GameResType.Money, code: MoneyType.Diamond, amount: 100 }] }],
});
