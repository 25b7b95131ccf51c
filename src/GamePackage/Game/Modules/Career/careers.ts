import { AppearanceType, DynamicConfigData, ModelManager } from "#game";

export type Career = Tables["t_Career"];

/** By ten times the line, plus the last digit of the id. */
const BRANCH_LOOKS: Partial<Record<number, number>> = { 11: 1, 12: 2, 21: 3, 22: 4, 31: 5, 32: 6 };
export const FIRST_BRANCHED_STAGE = 2;

export const currentCareer = (): Career => DynamicConfigData.t_Career[ModelManager.PlayerModel.getCareerId()];

export const successorsOf = ({ next }: Career): Career[] => next.map((id) => DynamicConfigData.t_Career[id]);

export const isFirstBranch = ({ id }: Career) => id % 10 === 1;

export const careerTypePage = ({ id, type, stage }: Career) =>
  stage < FIRST_BRANCHED_STAGE ? 0 : (BRANCH_LOOKS[10 * type + (id % 10)] ?? 0);

/** A career and all that lead to it. */
export function pathTo(career: Career | undefined): Career[] {
  return career ? [career, ...pathTo(DynamicConfigData.t_Career[career.beforce])] : [];
}

/** What a career teaches that those before it didn't. */
export function newSkillOf(career: Career): Tables["t_skill"] | undefined {
  return DynamicConfigData.t_skill[newSkillIdsOf(career).findLast((id) => id > 0) ?? 0];
}

/** By stage; 0 for those that are still to come. */
export const newSkillIdsOf = (career: Career) =>
  ([1, 2, 3, 4, 5] as const).map((stage) => career[`showSkillStage${stage}`]);

/** What the player would be in a career: a woman wears a body of her own in each. */
export function appearanceInCareer({ id: useId }: Career) {
  const { Sex } = AppearanceType;
  return ModelManager.PlayerModel.useAppearance[Sex]?.useId ? { [Sex]: { useId } } : {};
}

/** The quality whose colour the stone under a career has. */
export const careerQuality = ({ stage }: Career) => Math.min(1 + 2 * stage, 10);
