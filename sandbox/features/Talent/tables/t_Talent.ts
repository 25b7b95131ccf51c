import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import {
  BREAKTHROUGH_SHARE,
  DIAMOND_PRICES,
  KNACKS,
  ladder,
  rounded,
  type Step,
  TALENT_LEVELS,
  TALENT_SHARE,
} from "../../../balance";
import { amountOf, type Good } from "../../../catalogue";
import { table } from "../../../table";

const {
  attackPercent,
  hpPercent,
  defenseAcc,
  crit,
  critDamage,
  dodge,
  hit,
  hurtAdd,
  hurtReduce,
  bossDamage,
  skillAddHurt,
  petDamageAdd,
} = FightAttrType;

/** A talent, and what each of its levels adds; without a value it gives the tree's bonus. */
type Gain = [attribute: FightAttrType, value?: number];

interface Tree {
  paidWith: Good;
  /** A tree is the same three floors again and again; each round leads from one step to the next. */
  steps: Step[];
  round: Gain[][];
  /** Each round is a meridian. */
  meridians: string[];
}

const TWELVE = [
  "手太阴",
  "手阳明",
  "足阳明",
  "足太阴",
  "手少阴",
  "手太阳",
  "足太阳",
  "足少阴",
  "手厥阴",
  "手少阳",
  "足少阳",
  "足厥阴",
];
const EIGHT = ["任脉", "督脉", "冲脉", "带脉", "阴跷", "阳跷", "阴维", "阳维"];

const trees: Tree[] = [
  {
    paidWith: "stamina",
    meridians: TWELVE,
    steps: ladder("talents", TWELVE.length + 1, "stamina", { spends: TALENT_SHARE }),
    round: [
      [[attackPercent]],
      [[hpPercent], [defenseAcc, KNACKS.talent.defenseAcc]],
      [
        [crit, KNACKS.talent.crit],
        [dodge, KNACKS.talent.dodge],
        [hit, KNACKS.talent.hit],
      ],
    ],
  },
  {
    paidWith: "essence",
    meridians: EIGHT,
    steps: ladder("highTalents", EIGHT.length + 1, "essence", { spends: 1 - BREAKTHROUGH_SHARE }),
    round: [
      [[hurtAdd, KNACKS.talent.hurtAdd]],
      [
        [critDamage, KNACKS.talent.critDamage],
        [hurtReduce, KNACKS.talent.hurtReduce],
      ],
      [
        [skillAddHurt, KNACKS.talent.skillAddHurt],
        [bossDamage, KNACKS.talent.bossDamage],
        [petDamageAdd, KNACKS.talent.petDamageAdd],
      ],
    ],
  },
];

/** A talent waits for its neighbours on the floor below; the single one that begins a round for all of them. */
const talents = trees.flatMap(({ paidWith, steps, round, meridians }, tree) => {
  const idOf = (floor: number, place: number) => 10_000 * (tree + 1) + 10 * floor + place + 1;
  const onFloor = (floor: number) => (floor < 1 ? [] : round[(floor - 1) % round.length]);
  return steps.slice(1).flatMap(({ price, bonus, chapter }, lap) => {
    const gained = bonus - (lap === 0 ? 0 : steps[lap].bonus);
    return round.flatMap((gains, i) => {
      const floor = lap * round.length + i + 1;
      return gains.map(([attribute, value = rounded(gained / TALENT_LEVELS)], place) => ({
        talentId: idOf(floor, place),
        type: tree + 1,
        floor,
        meridian: meridians[lap],
        lock: onFloor(floor - 1).flatMap((_, below) =>
          gains.length === 1 || below === place || below === place - 1 ? idOf(floor - 1, below) : [],
        ),
        onTime: Math.ceil(steps[lap].chapter + ((chapter - steps[lap].chapter) * (i + 1)) / round.length),
        attribute,
        value,
        cost: amountOf(paidWith, Math.max(1, rounded(price / TALENT_LEVELS / round.flat().length))),
      }));
    });
  });
});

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
  rows: talents.map(({ talentId, type, lock, meridian, onTime, attribute, value, cost }) => ({
    talentId,
    type,
    lock,
    meridian,
    // The chapter at which a player on time has filled it.
    onTime,
    levelMax: TALENT_LEVELS,
    initialAtt: [{ id: attribute, value }],
    levelAdd: [{ value }],
    cost: [cost],
  })),
});

export const t_TalentConst = table({
  key: "id",
  rows: [{ id: 0, resetCost: [amountOf("diamonds", DIAMOND_PRICES.talentReset)] }],
});
