import { publish, published } from "#engine";
import { host, type SdkCallbackType, SdkOperation, type SdkPayRecord } from "#host";

const IOS_CLASS = "SDKBridge";
const ANDROID_CLASS = "org/usersystem/UserSystemManager";

/** Calls the SDK of the native apps. On other hosts the calls do nothing. */
export class SDKHelp {
  static login() {
    call("login", "login", "()V");
  }

  static logout() {
    call("logout", "logout", "()V");
  }

  static pay(record: SdkPayRecord) {
    call("purchase:", "purchase", "(Ljava/lang/String;)V", JSON.stringify(record));
  }

  static extraAPI(operation: SdkOperation, data: object = {}) {
    call("extraAPI:WithMessage:", "extraAPI", "(ILjava/lang/String;)V", operation, JSON.stringify(data));
  }

  /** The game server has credited a payment. */
  static paySuccess() {
    SDKHelp.extraAPI(SdkOperation.SDK_RECORD_RECHARGE_SUCCESS);
  }

  /** Called by the native app. */
  static callBack(type: SdkCallbackType, data?: any) {
    published("onSDKCallback")?.(type, data);
    console.log("SDKHelp callBack", type, typeof data === "object" ? Object.keys(data ?? {}) : "");
  }
}

function call(iosMethod: string, androidMethod: string, signature: string, ...args: (string | number)[]) {
  if (host.kind === "ios") host.callNative?.(IOS_CLASS, iosMethod, ...args);
  if (host.kind === "android") host.callNative?.(ANDROID_CLASS, androidMethod, signature, ...args);
}

declare global {
  interface PublishedClasses {
    SDKHelp: typeof SDKHelp;
  }
}

publish({ SDKHelp });
