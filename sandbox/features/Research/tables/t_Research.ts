import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { ResearchEffectType as Effect } from "../../../../src/GamePackage/Configs/GameDefType/ResearchEffectType";
import {
  DIAMOND_PRICES,
  oneTo,
  RESEARCH,
  roundToSignificant,
  SECONDARY_ATTRIBUTES,
  upgradeSteps,
} from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { table } from "../../../table";

interface Subject {
  name: string;
  text: string;
  effect: Effect;
  attribute?: FightAttrType;
  /** Added by each level. Without it the amount comes from the balance. */
  step?: number;
}

const { attackPercent, hpPercent, crit, critDamage } = FightAttrType;

/**
 * A subject unlocks when the one above it is complete. If the floor above has another number of subjects, all of them
 * must be complete.
 */
const repeatedFloors: Subject[][] = [
  [{ name: "吐纳", text: "攻击加成%s", effect: Effect.Attr, attribute: attackPercent }],
  [
    { name: "锻体", text: "生命加成%s", effect: Effect.Attr, attribute: hpPercent },
    { name: "静心", text: "修炼速度提升%s", effect: Effect.ResearchTime, step: 200 },
  ],
  [
    { name: "勤勉", text: "在线挂机道具提升%s", effect: Effect.OnhookOnline, step: 100 },
    { name: "入定", text: "离线挂机道具提升%s", effect: Effect.OnhookOffline, step: 100 },
  ],
  [
    {
      name: "明目",
      text: "暴击增加%s",
      effect: Effect.Attr,
      attribute: crit,
      step: SECONDARY_ATTRIBUTES.research.crit,
    },
    {
      name: "破军",
      text: "暴击伤害增加%s",
      effect: Effect.Attr,
      attribute: critDamage,
      step: SECONDARY_ATTRIBUTES.research.critDamage,
    },
    { name: "掘地", text: "铁锹自动补充上限增加%s", effect: Effect.IronAxeLimit, step: 2 },
  ],
];

const REPETITIONS = [..."壹贰叁肆伍陆"];
const LEVELS = RESEARCH.levels;
const FLOORS = REPETITIONS.length * repeatedFloors.length;
/**
 * Price and total bonus for each repetition of the floors, from `steps[1]` on. `steps[0]` only tells at which chapter
 * the first repetition begins.
 */
const steps = upgradeSteps("research", REPETITIONS.length + 1, "crystals");
const minutes = RESEARCH.minutes(FLOORS);

const idOf = (floor: number, place: number) => 100 * floor + place + 1;
const onFloor = (floor: number) => (floor < 1 ? [] : repeatedFloors[(floor - 1) % repeatedFloors.length]);

/** The price of each repetition is split over the subjects by weight. */
const weightOf = (all: Subject[]) => all.reduce((sum, { step }) => sum + (step ? 1 : RESEARCH.bonusPrice), 0);
const partOf = (some: Subject[]) => weightOf(some) / weightOf(repeatedFloors.flat());

const subjects = oneTo(FLOORS).flatMap((floor) => {
  const repetition = Math.floor((floor - 1) / repeatedFloors.length);
  const { price, bonus, chapter } = steps[repetition + 1];
  const share = partOf(repeatedFloors.slice(0, floor - repetition * repeatedFloors.length).flat());
  const gained = bonus - (repetition === 0 ? 0 : steps[repetition].bonus);
  return onFloor(floor).map((subject, index) => ({
    step: roundToSignificant(gained / LEVELS),
    ...subject,
    name: `${subject.name}·${REPETITIONS[repetition]}`,
    id: idOf(floor, index),
    floor,
    column: index,
    onTime: Math.ceil(steps[repetition].chapter + (chapter - steps[repetition].chapter) * share),
    icon: repeatedFloors.flat().indexOf(subject) + 1,
    price: (price * partOf([subject])) / LEVELS,
  }));
});

export const t_Research = table({
  key: "id",
  rows: subjects.map(({ id, name, floor, column, onTime }) => ({
    id,
    name,
    floor,
    // Chapter in which a typical player completes the node.
    onTime,
    lock: onFloor(floor - 1)
      .map((_, index) => ({ id: idOf(floor - 1, index), level: LEVELS }))
      .filter(
        (above) =>
          above.id === idOf(floor - 1, column) || onFloor(floor).length !== onFloor(floor - 1).length,
      ),
  })),
});

/** A row has the total effect of its level, not the increase. */
export const t_ResearchData = Object.fromEntries(
  subjects.map(({ id, floor, text, effect, attribute, step, icon, price }) => [
    id,
    Object.fromEntries(
      oneTo(LEVELS).map((level) => [
        level,
        {
          type: effect,
          para: attribute ? [attribute, step * level] : [step * level],
          text,
          icon,
          time: minutes(floor + (level - 1) / LEVELS),
          cost: [amountOf("crystals", roundToSignificant((price * 2 * level) / (LEVELS + 1)))],
        },
      ]),
    ),
  ]),
);

export const t_ResearchConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      adTimes: 5,
      diamondCount: DIAMOND_PRICES.minuteOfResearch,
      price: [amountOf("diamonds", DIAMOND_PRICES.minuteOfResearch)],
    },
  ],
});
