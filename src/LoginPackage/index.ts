import { publish } from "#engine";
import { FileDataType } from "./FileDataType";
import { LoginEventType } from "./LoginEventType";
import { MainGame } from "./MainGame";

export { AgentConfiger } from "./AgentConfiger";
export { debugInfo } from "./DeveloperPanel";
export { FlowManager } from "./FlowManager";
export { LoginController } from "./LoginController";
export { LoginDesc } from "./LoginDesc";
export { LoginModel, type Notice, NoticeBoard } from "./LoginModel";
export { Agreement, LoginUtil } from "./LoginUtil";
export { type ServerRecord, ServerStatus } from "./servers";
export type { TransitionModel } from "./TransitionModel";
export { AdUtil } from "./Utils/AdUtil";
export { SDKHelp } from "./Utils/SDKHelp";
export { AdState, AdSwitch, SDKUtil } from "./Utils/SDKUtil";
export { FileDataType, LoginEventType, MainGame };

/** Patch scripts may add members. */
class LoginPHPUtil {}

declare global {
  interface PublishedClasses {
    FileDataType: typeof FileDataType;
    LoginEventType: typeof LoginEventType;
    MainGame: typeof MainGame;
  }
}

publish({ FileDataType, LoginEventType, LoginPHPUtil, MainGame });
