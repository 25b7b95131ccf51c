import { StringUtil } from "#core";
import { DynamicConfigData, textOf } from "../../Configs/DynamicConfigData";
import { ModuleOpenConditionType as Type } from "../../Configs/GameDefType/ModuleOpenConditionType";
import type { OpenCondition } from "../ConfigReaders/ModuleConfiger";
import { TaskConfiger } from "../ConfigReaders/TaskConfiger";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { ServerTimeModel } from "./ServerTimeModel";

/** Number of meridian stages in a cycle: eight ordinary ones, and the breakthrough that ends the cycle. */
const CYCLE = 9;

interface ConditionKind {
  /** Returns the player's current progress towards an unlock condition of this kind. */
  reached(): number;
  /**
   * Returns a text that says what the player still has to do for the unlock condition; without `reached`, everything
   * that it requires.
   */
  describe(threshold: number, reached?: number): string;
  /** Whether the player must exceed the unlock condition's threshold, not only reach it. */
  mustExceed?: boolean;
}

const fill = (key: keyof Texts, ...values: unknown[]) => StringUtil.format(textOf(key), ...values);

/** Kinds of unlock conditions that are checked. Conditions of other kinds are ignored. */
const kinds: Partial<Record<Type, ConditionKind>> = {
  [Type.MainTask]: {
    reached: () => ModelManager.MainTaskModel.getCurMainTaskId(),
    describe: (task, reached = 0) => fill("moduleOpen_tips10", task - reached),
  },
  [Type.Chapter]: {
    reached: () => ModelManager.ChapterModel.ChapterMaxId,
    describe: (chapter) => {
      const isKnown = DynamicConfigData.t_Chapter?.[chapter];
      return fill("moduleOpen_tips3", isKnown ? TaskConfiger.getChapterDesc(chapter) : "");
    },
    mustExceed: true,
  },
  [Type.MineLevel]: {
    reached: () => ModelManager.MineModel?.depth ?? 0,
    describe: (depth) => fill("moduleOpen_tips4", depth),
  },
  [Type.ServerOpenDays]: {
    reached: () => ServerTimeModel.current.getOpenDay() + 1,
    describe: (day) => fill("moduleOpen_tips6", day),
  },
  [Type.Tower]: {
    reached: () => ModelManager.PataModel.level,
    describe: (level) => fill("moduleOpen_tips7", level),
  },
  [Type.RoleLevel]: {
    reached: () => ModelManager.PlayerModel.level,
    describe: (level) => fill("moduleOpen_tips8", level),
  },
  [Type.GuildLevel]: {
    reached: () => {
      const { GuildModel } = ModelManager;
      return GuildModel.level;
    },
    describe: (level) => fill("moduleOpen_tips9", level),
  },
  [Type.Grade]: {
    reached: () => ModelManager.GradeModel.getCurLevel(),
    describe: (level) => fill("moduleOpen_tips11", DynamicConfigData.t_Grade?.[level]?.name ?? level),
  },
  [Type.WiveStage]: {
    reached: () => ModelManager.WiveAvtivityModel?.getStage() ?? 1,
    describe: () => fill("moduleOpen_tips1"),
  },
  [Type.SexChange]: {
    reached: () => ModelManager.PlayerModel.sex,
    describe: () => fill("moduleOpen_tips12"),
  },
  [Type.PullThroughCycle]: {
    reached: () => Math.floor((ModelManager.PullThroughModel.info?.id ?? 0) / CYCLE),
    describe: (cycle, reached) =>
      reached === undefined
        ? fill("moduleOpen_tips13", StringUtil.transNumToChnNum(cycle))
        : fill("PullThrough_Desc6", cycle),
  },
};

const thresholdOf = ({ val, value }: OpenCondition) => val || value || 0;

/** Returns why an unlock condition isn't met yet; null if it is met, undefined if its kind is never checked. */
export function missingFor(condition: OpenCondition): string | null | undefined {
  if (condition.type === -1) return fill("moduleOpen_NoOpen");
  const kind = kinds[condition.type];
  if (!kind) return undefined;
  const threshold = thresholdOf(condition);
  const reached = kind.reached();
  const holds = reached >= threshold && !(kind.mustExceed && threshold !== 0 && reached === threshold);
  return holds ? null : kind.describe(threshold, reached);
}

/** Returns a text with what an unlock condition requires, regardless of the player's progress. */
export function neededFor(condition: OpenCondition): string | undefined {
  if (condition.type === -1) return fill("moduleOpen_NoOpen");
  return kinds[condition.type]?.describe(thresholdOf(condition));
}

/** Returns the player's progress for a kind of unlock condition. */
export const conditionProgress = (type: Type) => kinds[type]?.reached() ?? 0;
