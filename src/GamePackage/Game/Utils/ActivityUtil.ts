import { type BaseModel, Dispatcher } from "#core";
import { type OrderName, type RequestBody, RPCReq } from "#net";
import { DynamicConfigData, type Table } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";

/** For an event that shares its code with others: the names of its own messages, tables, window and model. */
export interface ActivityTemplateRow {
  activityType: number;
  /** Id of the module that unlocks the event. */
  moduleOpenId: number;
  packName: string;
  compName: string;
  viewClass: string;
  model?: [own: string, shared: string];
  /** Field of the push message `Activity_UpdateData` that has the event's data. */
  Activity_UpdateData: string;
  /**
   * The event's own names of messages and client events (`proto`) and tables (`config`), by the names used in the
   * shared code. Names that aren't listed stay the same.
   */
  proto: Record<string, string>;
  config: Record<string, string>;
}

type Template = ActivityTemplateRow | undefined;
type Handlers<Name extends OrderName> =
  Parameters<typeof RPCReq.send<Name>> extends [unknown, unknown, ...infer Rest] ? Rest : never;

export class ActivityUtil {
  static sendNet<Name extends OrderName>(
    template: Template,
    name: Name,
    body: RequestBody<Name>,
    ...handlers: Handlers<Name>
  ) {
    RPCReq.send((template?.proto[name] ?? name) as Name, body, ...handlers);
  }

  static sendEvent(template: Template, name: string, ...args: unknown[]) {
    (Dispatcher.dispatchEvent as (name: string, ...args: unknown[]) => void)(
      template?.proto[name] ?? name,
      ...args,
    );
  }

  static getConfig<Name extends keyof typeof DynamicConfigData & `t_${string}`>(
    template: Template,
    name: Name,
  ): Table<Name> {
    return DynamicConfigData[(template?.config[name] ?? name) as Name] as Table<Name>;
  }

  static getCacheKey(template: Template, key: string) {
    return `Activity_${template?.activityType}_${key}`;
  }

  static getModel(template: Template, name: string) {
    return (ModelManager as unknown as Record<string, BaseModel | undefined>)[template?.model?.[0] ?? name];
  }
}

/** No activity uses these templates so far. */
const NO_TYPE = -1;

const drawTemplate = (name: string, proto = {}, config = {}): ActivityTemplateRow => ({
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

/** For the draws of two collaboration events, and those of a new hero. */
export const ActivityTemplate: Record<string, ActivityTemplateRow> = {
  LinkageDraw: drawTemplate("linkageDraw"),
  LinkageDraw2: drawTemplate("linkageDraw2"),
  HeroSummonDraw: drawTemplate(
    "heroSummonDraw",
    {
      Activity_Linkage_Draw: "Activity_HeroSummon_Draw",
      Activity_Linkage_DrawTen: "Activity_HeroSummon_DrawTen",
    },
    { t_LinkageDraw: "t_HeroSummonDraw", t_LinkageReward: "t_HeroSummonReward" },
  ),
};
