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

  /** Returns false if the payment can't be opened. */
  static pay(record: SdkPayRecord) {
    return call("purchase:", "purchase", "(Ljava/lang/String;)V", JSON.stringify(record));
  }

  static extraAPI(operation: SdkOperation, data: object = {}) {
    return call(
      "extraAPI:WithMessage:",
      "extraAPI",
      "(ILjava/lang/String;)V",
      operation,
      JSON.stringify(data),
    );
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

/** Returns whether it succeeded, also if there is no native app. */
function call(iosMethod: string, androidMethod: string, signature: string, ...args: (string | number)[]) {
  const isCalled =
    host.kind === "ios"
      ? host.callNative?.(IOS_CLASS, iosMethod, ...args)
      : host.callNative?.(ANDROID_CLASS, androidMethod, signature, ...args);
  return isCalled ?? true;
}

declare global {
  interface PublishedClasses {
    SDKHelp: typeof SDKHelp;
  }
}

publish({ SDKHelp });
