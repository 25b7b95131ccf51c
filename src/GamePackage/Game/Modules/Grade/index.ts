import { registerFeature } from "#game";
import { DutyName } from "./DutyName";
import { GradeModel } from "./GradeModel";

registerFeature({ models: { GradeModel }, binders: { DutyName } });
