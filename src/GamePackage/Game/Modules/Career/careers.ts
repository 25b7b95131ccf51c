import { AppearanceType, DynamicConfigData, ModelManager } from "#game";

export type Career = Tables["t_Career"];

/** Pages in the UI design, by type and branch: 21 is the first branch of type 2. */
const BRANCH_LOOKS: Partial<Record<number, number>> = { 11: 1, 12: 2, 21: 3, 22: 4, 31: 5, 32: 6 };
export const FIRST_BRANCHED_STAGE = 2;

export const currentCareer = (): Career => DynamicConfigData.t_Career[ModelManager.PlayerModel.getCareerId()];

export const successorsOf = ({ next }: Career): Career[] => next.map((id) => DynamicConfigData.t_Career[id]);

export const isFirstBranch = ({ id }: Career) => id % 10 === 1;

export const careerTypePage = ({ id, type, stage }: Career) =>
  stage < FIRST_BRANCHED_STAGE ? 0 : (BRANCH_LOOKS[10 * type + (id % 10)] ?? 0);

export function pathTo(career: Career | undefined): Career[] {
  return career ? [career, ...pathTo(DynamicConfigData.t_Career[career.beforce])] : [];
}

export function newSkillOf(career: Career): Tables["t_skill"] | undefined {
  return DynamicConfigData.t_skill[newSkillIdsOf(career).findLast((id) => id > 0) ?? 0];
}

/** Passive skills by stage; 0 for stages that the career hasn't reached. */
export const newSkillIdsOf = (career: Career) =>
  ([1, 2, 3, 4, 5] as const).map((stage) => career[`showSkillStage${stage}`]);

/** For a woman the career's female body, for a man none, because the male body is the default. */
export function appearanceInCareer({ id: useId }: Career) {
  const { Sex } = AppearanceType;
  return ModelManager.PlayerModel.useAppearance[Sex]?.useId ? { [Sex]: { useId } } : {};
}

/** Its colour is that of the ring on the hero's pedestal. */
export const careerQuality = ({ stage }: Career) => Math.min(1 + 2 * stage, 10);
