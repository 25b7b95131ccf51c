/** Mounts, hidden weapons and back decorations are one design: what tells a kind apart, and what follows from that. */

import type { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import type { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import type { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import type { ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import { pointAttributes } from "../../attributes";
import {
  CHAPTERS_TO_SHARE,
  COMPANION_LEVELS,
  chapterAtMinute,
  chapterOfStep,
  EXTRAS,
  type Material,
  MINUTES_A_DAY,
  minutesUntil,
  oneTo,
  opensAt,
  SECONDARY_ATTRIBUTES,
  upgradeSteps,
} from "../../balance";
import { amountOf, type Good, goods, itemAmount } from "../../catalogue";
import type { AppearanceRow } from "../Appearance/appearanceRows";
import { choiceBox } from "../Bag/boxes";
import { item, SOURCE } from "../Bag/items";
import type { Skill } from "../Battle/skills";
import { MOST_STARS } from "../Battle/skills/catalogue/numbering";
import type { TaskPrize } from "../MainTask/chapterPrizes";
import { delayedStep, type TaskTemplate } from "../MainTask/taskTemplates";

export interface CompanionKind<Figure extends string = string> {
  name: string;
  system: "mount" | "hiddenWeapon" | "backDecoration";
  look: AppearanceType;
  /** What the names of its figures' pictures begin with. */
  portrait: "mount" | "weapon" | "back";
  /** One of these is a point of experience. */
  feed: Material & Good;
  /** The part of its system's strength that the levels give. */
  levelShare: number;
  /** The attribute that grows with every class. */
  trait: FightAttrType;
  /** What owning a senior one raises. */
  ownBonus: FightAttrType;
  itemType: ItemType;
  /** The code of the box that offers the senior ones; their own codes follow it. */
  box: number;
  /** Pieces of that box. */
  fragment: Good;
  ordinary: [figure: Figure, name: string, color: number, lock: number][];
  senior: [figure: Figure, name: string, color: number, skills: Skill[], about: string][];
}

export const LEVELS_PER_CLASS = 10;
/** The client tells the two sorts apart by their ids. */
const FIRST_ID = { ordinary: 101, senior: 201 };
/** The level that the opening task's prize pays for, and that the next one asks for. */
const FIRST_TRY = 2;

const seniorsOf = ({ senior, box }: CompanionKind) =>
  senior.map(([figure, name, color, skills, about], i) => ({
    figure,
    name,
    color,
    skills,
    about,
    id: FIRST_ID.senior + i,
    code: box + 1 + i,
  }));

/** The ordinary ones, which come with the level, then the senior ones. */
export function modelRows(kind: CompanionKind) {
  const row = (id: number, type: number, model: string, name: string, color: number, lock: number) => ({
    id,
    type,
    sort: id,
    name,
    color,
    lock,
    model,
    icon: `${kind.portrait}_${model}`,
  });
  return [
    ...kind.ordinary.map((design, i) => row(FIRST_ID.ordinary + i, 1, ...design)),
    ...seniorsOf(kind).map(({ id, figure, name, color }) => row(id, 2, figure, name, color, 0)),
  ];
}

export const classOf = (level: number) => Math.ceil(level / LEVELS_PER_CLASS);

/** `att` and `highAtt` are all that a level gives; `consum` is the experience that leads to the next. */
export function levelRows({ system, feed, levelShare, trait }: CompanionKind) {
  const steps = upgradeSteps(system, COMPANION_LEVELS, feed, { gives: levelShare });
  return steps.map((step, i) => ({
    level: step.step,
    consum: steps[i + 1]?.price ?? 0,
    att: pointAttributes(step),
    highAtt: [{ id: trait, value: SECONDARY_ATTRIBUTES.companion[system] * classOf(step.step) }],
  }));
}

/** By senior id and star: what the star costs, and all that it gives. */
export function starRows<More>(kind: CompanionKind, more: (star: number) => More) {
  const rowsOf = ({ id, code, color, skills }: ReturnType<typeof seniorsOf>[number]) =>
    oneTo(MOST_STARS).map((star) => ({
      id,
      star,
      itemId: [itemAmount(code)],
      skillId: [skills[star].id],
      att: [{ id: kind.ownBonus, value: color * (EXTRAS.senior + EXTRAS.seniorStar * (star - 1)) }],
      ...more(star),
    }));
  return Object.fromEntries(
    seniorsOf(kind).map((senior) => [
      senior.id,
      Object.fromEntries(rowsOf(senior).map((row) => [row.star, row])),
    ]),
  );
}

/** The items that unlock the senior ones and raise their stars. */
export const itemRows = (kind: CompanionKind) =>
  seniorsOf(kind).map(({ code, name, color, figure, about }) =>
    item(code, name, color, "pet", about, {
      icon: `${kind.portrait}_${figure}`,
      type: kind.itemType,
      source: [SOURCE.mainTasks, ...(goods[kind.fragment].source ?? [])],
      jump: SOURCE[`${kind.system}Senior`],
    }),
  );

export const seniorLines = (kind: CompanionKind) => seniorsOf(kind).map(({ code }) => itemAmount(code));

/** Its pieces come from the copies. */
export const seniorBox = (kind: CompanionKind) =>
  choiceBox(
    ...([kind.box, `珍稀${kind.name}自选箱`, 7, "chest", `六种珍稀${kind.name}都在里面`] as const),
    seniorLines(kind),
  );

export function taskPrizes(kind: CompanionKind): TaskPrize[] {
  const chapter = opensAt[kind.system];
  const feed = levelRows(kind)
    .slice(0, FIRST_TRY)
    .reduce((sum, { consum }) => sum + consum, 0);
  return [
    { chapter, reward: [amountOf(kind.feed, Math.max(10, feed))] },
    { from: chapter, inTurn: seniorLines(kind) },
  ];
}

export function levelTask(
  { name, system }: CompanionKind,
  recordType: RecordType,
  module: ModuleName,
): TaskTemplate {
  const from = opensAt[system];
  const target = delayedStep(chapterOfStep(system, COMPANION_LEVELS), COMPANION_LEVELS, from);
  /** Main tasks pay the first levels. Then feed comes by the day, and who plays on and on has only had that of the first. */
  const fed = (won: number) =>
    Math.max(from + CHAPTERS_TO_SHARE, chapterAtMinute(minutesUntil(won) - MINUTES_A_DAY));
  return {
    recordType,
    desc: `${name}升到%s级`,
    module,
    from,
    target: (won) => target(Math.min(won, fed(won))),
    firstTry: FIRST_TRY,
  };
}

/** As the appearance window lists them. */
export const companionAppearanceRows = (kind: CompanionKind): AppearanceRow[] =>
  modelRows(kind).map(({ id, name, icon, color, lock, model }) => ({
    type: kind.look,
    id,
    name,
    icon,
    color,
    spine: model,
    obtainDesc: lock ? `${kind.name}升到${lock}级获得` : `主线任务或珍稀${kind.name}自选箱获得`,
  }));
