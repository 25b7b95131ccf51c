/*
 * Builds base classes for models and views of events that run on another event's code. A mixin
 * wraps the core model and view and stores the activity template; the helpers for requests,
 * configs, cache keys and models then hand that template to ActivityUtil. initData has to run
 * before changeListeners, which finds nothing to rename without a template.
 */
import { BaseModel, View } from "#core";
import type { OrderName } from "#net";
import { type ActivityTemplateRow, ActivityUtil } from "../Utils/ActivityUtil";

/**
 * TypeScript accepts a type parameter as a mixin's base only if its constructor takes a single
 * any[] rest parameter.
 */
type ListenerClass = new (...args: any[]) => { changeListenerKey(from: string, to: string): void };

const reprinted = <Base extends ListenerClass>(Base: Base) =>
  class extends Base {
    templateData?: ActivityTemplateRow;
    ActivityModelName?: string;
    activityType?: number;
    moduleOpenId?: number;

    initData(template: ActivityTemplateRow) {
      this.templateData = template;
      this.ActivityModelName = template.model?.[0];
      this.activityType = template.activityType;
      this.moduleOpenId = template.moduleOpenId;
    }

    /** Handlers are named after the shared messages. Lets them receive this event's own messages instead. */
    changeListeners() {
      for (const [shared, own] of Object.entries(this.templateData?.proto ?? {}))
        if (own !== shared) this.changeListenerKey(shared, own);
    }

    sendNet<Name extends OrderName>(...[name, ...rest]: Tail<typeof ActivityUtil.sendNet<Name>>) {
      ActivityUtil.sendNet(this.templateData, name, ...rest);
    }

    /** Unlike a message's, the name isn't replaced by the template's. */
    sendEvent(name: string, ...args: unknown[]) {
      ActivityUtil.sendEvent(undefined, name, ...args);
    }

    getConfig(...[name]: Tail<typeof ActivityUtil.getConfig>) {
      return ActivityUtil.getConfig(this.templateData, name);
    }

    getCacheKey(key: string) {
      return ActivityUtil.getCacheKey(this.templateData, key);
    }

    getModel(name: string) {
      return ActivityUtil.getModel(this.templateData, name);
    }
  };

/**
 * Drops the first parameter, the template, which the methods above fill in themselves, so callers
 * still get the remaining types checked.
 */
type Tail<Method> = Method extends (first: any, ...rest: infer Rest) => unknown ? Rest : never;

export class ReprintActivityModel extends reprinted(BaseModel) {
  /** @published */
  callActivityData() {}
}

export class ReprintActivityView extends reprinted(View) {}
