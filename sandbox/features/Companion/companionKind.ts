/** Mounts, hidden weapons and back decorations work alike. This describes how they differ. */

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
import { MAX_STARS } from "../Battle/skills/catalogue/numbering";
import type { Skill } from "../Battle/skills/designTerms";
import type { TaskPrize } from "../MainTask/chapterPrizes";
import { delayedStep, type TaskTemplate, taskIncomeChapter } from "../MainTask/taskTemplates";

export interface CompanionKind<Figure extends string = string> {
  name: string;
  system: "mount" | "hiddenWeapon" | "backDecoration";
  look: AppearanceType;
  /** Prefix of the portraits' file names. */
  portrait: "mount" | "weapon" | "back";
  /** Raises the level. Each gives one point of experience. */
  feed: Material & Good;
  /** Share (0 to 1) of the planned strength that comes from levels; the rest comes from taming. */
  levelShare: number;
  /** Attribute that rises with every ten levels (a class). */
  trait: FightAttrType;
  /** Attribute that owning a senior companion raises. */
  ownBonus: FightAttrType;
  itemType: ItemType;
  /** The player chooses a senior companion from this box. The item codes of the companions follow it. */
  box: number;
  /** Combine into the box. */
  fragment: Good;
  ordinary: [figure: Figure, name: string, color: number, lock: number][];
  senior: [figure: Figure, name: string, color: number, skills: Skill[], about: string][];
}

const LEVELS_PER_CLASS = 10;
const FIRST_ID = { ordinary: 101, senior: 201 };
/**
 * Level that the first main task asks for. When the kind is unlocked, the player gets enough feed to reach this level
 * and the next one.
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

/** `lock`: level that unlocks an ordinary companion; 0 for senior ones. */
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

/** As in the kind's window. */
export const levelName = ({ system }: CompanionKind, level: number) =>
  system === "mount" ? `${classOf(level)}阶${starOf(level)}星` : `${level}级`;

/** `att` and `highAtt` are the total attributes of a level, `consum` is the experience needed for the next one. */
export function levelRows({ system, feed, levelShare, trait }: CompanionKind) {
  const steps = upgradeSteps(system, COMPANION_LEVELS, feed, { gives: levelShare });
  return steps.map((step, i) => ({
    level: step.step,
    consum: steps[i + 1]?.price ?? 0,
    att: pointAttributes(step),
    highAtt: [{ id: trait, value: SECONDARY_ATTRIBUTES.companion[system] * classOf(step.step) }],
  }));
}

/** `itemId`: price of the star. `att`: total bonus with it. */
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

/** They unlock senior companions and raise their stars. */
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

export const companionAppearanceRows = (kind: CompanionKind): AppearanceRow[] =>
  modelRows(kind).map(({ id, name, icon, color, lock, model }) => ({
    type: kind.look,
    id,
    name,
    icon,
    color,
    spine: model,
    obtainDesc: lock
      ? `${kind.name}升到${levelName(kind, lock)}获得`
      : `主线任务或珍稀${kind.name}自选箱获得`,
  }));
