import { registerFeature } from "#game";
import { DutyName } from "./DutyName";
import { GradeModel } from "./GradeModel";
import { GradeUpView } from "./GradeUpView";
import { GradeView } from "./GradeView";

const views = { GradeView, GradeUpView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GradeModel }, views, binders: { DutyName } });
