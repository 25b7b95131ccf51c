import { registerFeature } from "#game";
import { DutyName } from "./DutyName";
import { GradeModel } from "./GradeModel";
import { GradeUpView } from "./GradeUpView";
import { GradeView } from "./GradeView";
import { MainTaskUpgradeView } from "./MainTaskUpgradeView";

const views = { GradeView, GradeUpView, MainTaskUpgradeView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GradeModel }, views, binders: { DutyName } });
