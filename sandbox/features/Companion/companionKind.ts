/**
 * Mounts, hidden weapons and back decorations work alike: this describes how the kinds differ, and creates their
 * tables.
 */

import type { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import type { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import type { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import type { ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import { pointAttributes } from "../../attributesFromBalance";
import {
  COMPANION_LEVELS,
  chapterOfStep,
  EXTRAS,
  type Material,
  oneTo,
  opensAt,
  SECONDARY_ATTRIBUTES,
  upgradeSteps,
} from "../../balance";
import { amountOf, type Good, goods, itemAmount } from "../../currenciesAndMaterials";
import type { AppearanceRow } from "../Appearance/appearanceCatalogue";
import { choiceBox } from "../Bag/boxFormat";
import { item, SOURCE } from "../Bag/itemRows";
import type { Skill } from "../Battle/skills";
import { MAX_STARS } from "../Battle/skills/catalogue/numbering";
import type { TaskPrize } from "../MainTask/chapterPrizes";
import { delayedStep, type TaskTemplate, taskIncomeChapter } from "../MainTask/taskTemplates";

export interface CompanionKind<Figure extends string = string> {
  name: string;
  system: "mount" | "hiddenWeapon" | "backDecoration";
  look: AppearanceType;
  /** Prefix of the portraits' file names for this kind of companion. */
  portrait: "mount" | "weapon" | "back";
  /** The item that raises the level of this kind of companion. Each gives one point of experience. */
  feed: Material & Good;
  /**
   * Share (0 to 1) of this kind of companion's planned strength that comes from levels; the rest comes from senior
   * companions.
   */
  levelShare: number;
  /** Attribute that this kind of companion raises with every ten levels (a class). */
  trait: FightAttrType;
  /** Attribute that owning a senior companion raises. */
  ownBonus: FightAttrType;
  itemType: ItemType;
  /** Item code of the box in which the player chooses a senior companion. The codes of the companions follow it. */
  box: number;
  /** Fragments that combine into the box with the senior companions. */
  fragment: Good;
  ordinary: [figure: Figure, name: string, color: number, lock: number][];
  senior: [figure: Figure, name: string, color: number, skills: Skill[], about: string][];
}

const LEVELS_PER_CLASS = 10;
/** First ids of ordinary and senior companions. The client tells them apart by the id. */
const FIRST_ID = { ordinary: 101, senior: 201 };
/**
 * Level that the first main task for a new kind of companion asks for. When the kind is unlocked, the player gets
 * enough feed to reach this level and the next one.
 */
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

/** Returns the table rows of all companions of a kind: ordinary ones, which are unlocked by level, then senior ones. */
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
export const starOf = (level: number) => ((level - 1) % LEVELS_PER_CLASS) + 1;

/**
 * Returns the table rows with the levels of a kind of companion: `att` and `highAtt` are the total attributes of a
 * level, `consum` is the experience needed for the next one.
 */
export function levelRows({ system, feed, levelShare, trait }: CompanionKind) {
  const steps = upgradeSteps(system, COMPANION_LEVELS, feed, { gives: levelShare });
  return steps.map((step, i) => ({
    level: step.step,
    consum: steps[i + 1]?.price ?? 0,
    att: pointAttributes(step),
    highAtt: [{ id: trait, value: SECONDARY_ATTRIBUTES.companion[system] * classOf(step.step) }],
  }));
}

/**
 * Returns the table rows for the stars of senior companions, by companion id and number of stars: the price of the
 * star, and the total attributes with it.
 */
export function starRows<More>(kind: CompanionKind, more: (star: number) => More) {
  const rowsOf = ({ id, code, color, skills }: ReturnType<typeof seniorsOf>[number]) =>
    oneTo(MAX_STARS).map((star) => ({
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

/** Items that unlock senior companions and raise their stars. */
export const itemRows = (kind: CompanionKind) =>
  seniorsOf(kind).map(({ code, name, color, figure, about }) =>
    item(code, name, color, "pet", about, {
      icon: `${kind.portrait}_${figure}`,
      type: kind.itemType,
      source: [SOURCE.mainTasks, ...(goods[kind.fragment].source ?? [])],
      jump: SOURCE[`${kind.system}Senior`],
    }),
  );

export const seniorItems = (kind: CompanionKind) => seniorsOf(kind).map(({ code }) => itemAmount(code));

/**
 * The box from which the player chooses a senior companion. It is combined from fragments; `currenciesAndMaterials.ts`
 * says where players get them.
 */
export const seniorBox = (kind: CompanionKind) =>
  choiceBox(
    ...([kind.box, `珍稀${kind.name}自选箱`, 7, "chest", `六种珍稀${kind.name}都在里面`] as const),
    seniorItems(kind),
  );

export function taskPrizes(kind: CompanionKind): TaskPrize[] {
  const chapter = opensAt[kind.system];
  const feed = levelRows(kind)
    .slice(0, FIRST_TRY)
    .reduce((sum, { consum }) => sum + consum, 0);
  return [
    { chapter, reward: [amountOf(kind.feed, Math.max(10, feed))] },
    { from: chapter, inTurn: seniorItems(kind) },
  ];
}

export function levelTask(
  { name, system }: CompanionKind,
  recordType: RecordType,
  module: ModuleName,
): TaskTemplate {
  const from = opensAt[system];
  const target = delayedStep(chapterOfStep(system, COMPANION_LEVELS), COMPANION_LEVELS, from);
  return {
    recordType,
    desc: `${name}升到%s级`,
    module,
    from,
    target: (won) => target(taskIncomeChapter(won, from)),
    firstTry: FIRST_TRY,
  };
}

/** Returns the companions' rows for the appearance window. */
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
