/** What the client's start needs of the network package, before the rest of it is loaded. */
import { publish } from "#engine";
import { LoadingHttpUtil } from "./LoadingHttpUtil";
import { BugInfoType, ReportStepType } from "./LoadingPHPType";
import { LoadingPHPUtil } from "./LoadingPHPUtil";

export type { HttpRequestOptions, WebParams, WebReply } from "./SignedHttpClient";
export { BugInfoType, LoadingHttpUtil, LoadingPHPUtil, ReportStepType };

declare global {
  interface PublishedClasses {
    BugInfoType: typeof BugInfoType;
    LoadingHttpUtil: typeof LoadingHttpUtil;
    LoadingPHPUtil: typeof LoadingPHPUtil;
    ReportStepType: typeof ReportStepType;
  }
}

publish({ BugInfoType, LoadingHttpUtil, LoadingPHPUtil, ReportStepType });
