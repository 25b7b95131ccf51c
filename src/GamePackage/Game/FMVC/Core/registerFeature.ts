import type { BaseModel, Controller, ValidHandlers, View } from "#core";
import { type ActivityEntry, ActivityMap } from "./ActivityMap";
import { BindManager } from "./BindManager";
import type { BindView } from "./BindView";
import { ControllerManager } from "./ControllerManager";
import { ModelManager } from "./ModelManager";
import { ViewGroup } from "./ViewGroup";

type Classes<Kind> = Record<string, new () => Kind>;

export interface Feature {
  /** Created at the game's start, and available as, for example, `ModelManager.EmailModel`. */
  models?: Classes<BaseModel>;
  /** Created before the models. */
  controllers?: Classes<Controller>;
  /** Opened by name: `ViewManager.open("EmailView")`. */
  views?: Classes<View>;
  /** Widgets. `BindManager` gets a method for each. */
  binders?: Classes<BindView>;
  /** By module id. */
  activities?: Record<number, ActivityEntry>;
}

type Checked<Given extends Feature> = {
  [Kind in keyof Given]: {
    [Name in keyof Given[Kind]]: Given[Kind][Name] extends new () => infer Owner
      ? ValidHandlers<Owner>
      : Given[Kind][Name] extends { model: new () => infer Model }
        ? { model: ValidHandlers<Model> }
        : unknown;
  };
};

/** Called by each feature's `index.ts`. */
export function registerFeature<Given extends Feature>(feature: Given & NoInfer<Checked<Given>>) {
  const { models = {}, controllers = {}, views = {}, binders = {}, activities = {} }: Feature = feature;
  ModelManager.addClasses(models);
  ControllerManager.addClasses(controllers);
  ViewGroup.addClasses(views);
  BindManager.register(binders);
  Object.assign(ActivityMap.actWinMap, activities);
}
