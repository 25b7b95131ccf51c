import { type BaseModel, Dispatcher } from "#core";
import { type OrderName, type RequestBody, RPCReq } from "#net";
import { DynamicConfigData, type Table } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";

/** Under which names an event is told, stored and looked up that shares its code with others. */
export interface ActivityTemplateRow {
  activityType: number;
  /** The module that gates it. */
  moduleOpenId: number;
  /** Its window: design and class. */
  packName: string;
  compName: string;
  viewClass: string;
  /** Its own model, and the class that it shares. */
  model?: [own: string, shared: string];
  /** The field of the push that carries its data. */
  Activity_UpdateData: string;
  /** Messages, events and tables, by the names that the shared code has for them. What isn't here keeps its name. */
  proto: Record<string, string>;
  config: Record<string, string>;
}

type Template = ActivityTemplateRow | undefined;
type Handlers<Name extends OrderName> =
  Parameters<typeof RPCReq.send<Name>> extends [unknown, unknown, ...infer Rest] ? Rest : never;

/** Speaks for an event under the names of its template; without one under those that the code has. */
export class ActivityUtil {
  static sendNet<Name extends OrderName>(
    template: Template,
    name: Name,
    body: RequestBody<Name>,
    ...handlers: Handlers<Name>
  ) {
    RPCReq.send((template?.proto[name] ?? name) as Name, body, ...handlers);
  }

  static sendEvent(template: Template, name: string, ...news: unknown[]) {
    (Dispatcher.dispatchEvent as (name: string, ...news: unknown[]) => void)(
      template?.proto[name] ?? name,
      ...news,
    );
  }

  static getConfig<Name extends keyof typeof DynamicConfigData & `t_${string}`>(
    template: Template,
    name: Name,
  ): Table<Name> {
    return DynamicConfigData[(template?.config[name] ?? name) as Name] as Table<Name>;
  }

  /** For what the device remembers of it. */
  static getCacheKey(template: Template, key: string) {
    return `Activity_${template?.activityType}_${key}`;
  }

  static getModel(template: Template, name: string) {
    return (ModelManager as unknown as Record<string, BaseModel | undefined>)[template?.model?.[0] ?? name];
  }
}

/** No event of this kind has a type yet. */
const NO_TYPE = -1;

const draw = (name: string, proto = {}, config = {}): ActivityTemplateRow => ({
  activityType: NO_TYPE,
  moduleOpenId: 0,
  packName: "ActFestival",
  compName: "LinkageDrawView",
  viewClass: "LinkageDrawView",
  model: [`${name}Model`, "LinkageDrawModel"],
  Activity_UpdateData: name,
  proto: {
    Activity_Linkage_Draw: "Activity_Linkage_Draw",
    Activity_Linkage_DrawTen: "Activity_Linkage_DrawTen",
    ...proto,
  },
  config: { t_LinkageDraw: "t_LinkageDraw", t_LinkageReward: "t_LinkageReward", ...config },
});

/** By the name of the type: draws together with another game, and for a new hero. */
export const ActivityTemplate: Record<string, ActivityTemplateRow> = {
  LinkageDraw: draw("linkageDraw"),
  LinkageDraw2: draw("linkageDraw2"),
  HeroSummonDraw: draw(
    "heroSummonDraw",
    {
      Activity_Linkage_Draw: "Activity_HeroSummon_Draw",
      Activity_Linkage_DrawTen: "Activity_HeroSummon_DrawTen",
    },
    { t_LinkageDraw: "t_HeroSummonDraw", t_LinkageReward: "t_HeroSummonReward" },
  ),
};
