/*
 * Replaces a host's SDK in tests and records the calls made to it. Each entry of sdks installs its
 * fake globally, returns the array that later calls fill, and registers its own removal for the
 * end of the running test, so it must be called inside one. Native and page calls are recorded in
 * one shape, so the same expectations fit both.
 */
import { onTestFinished } from "vitest";
import { publish, published } from "#engine";
import { SdkCallbackType } from "#host";

/** In the same form for all hosts. */
export type SdkCall = [call: "login" | "logout" | "pay" | "extra", ...values: unknown[]];

const iosCalls: Record<string, SdkCall[0]> = {
  login: "login",
  logout: "logout",
  "purchase:": "pay",
  "extraAPI:WithMessage:": "extra",
};
const androidCalls: Record<string, SdkCall[0]> = {
  "login()V": "login",
  "logout()V": "logout",
  "purchase(Ljava/lang/String;)V": "pay",
  "extraAPI(ILjava/lang/String;)V": "extra",
};

function fakeNativeApp(os: "ios" | "android", className: string) {
  const calls: SdkCall[] = [];
  globalThis.nativeShell = {
    os,
    callStatic(calledClass, method, ...args) {
      // Android passes the signature ahead of the real arguments. Removing it here leaves the same
      // arguments as on iOS.
      const signature = os === "android" ? args.shift() : "";
      const call = (os === "android" ? androidCalls : iosCalls)[`${method}${signature}`];
      if (calledClass !== className || !call) throw new Error(`no ${calledClass}.${method}${signature}`);
      const message = args.pop();
      // The last argument is JSON text: 5 and '{"a":1}' passed to extraAPI are recorded as extra,
      // 5, {a: 1}. A login has no arguments, so nothing is parsed or added.
      calls.push([call, ...args, ...(message === undefined ? [] : [JSON.parse(String(message))])]);
    },
  };
  onTestFinished(() => {
    globalThis.nativeShell = undefined;
  });
  return calls;
}

/** The SDK functions that a host's web page provides. */
function page() {
  const calls: SdkCall[] = [];
  publish({
    // Replies before sdkInit returns, so onSDKCallback must already be published or the reply is
    // lost.
    sdkInit: () => published("onSDKCallback")?.(SdkCallbackType.INIT, {}),
    sdkLogin: () => void calls.push(["login"]),
    sdkLogout: () => void calls.push(["logout"]),
    sdkPay: (order) => void calls.push(["pay", order]),
    extraAPI: (operation, data) => void calls.push(["extra", operation, data]),
  });
  onTestFinished(() => {
    publish({ sdkInit: undefined, sdkLogin: undefined, sdkLogout: undefined });
    publish({ sdkPay: undefined, extraAPI: undefined });
  });
  return calls;
}

export const sdks = {
  ios: () => fakeNativeApp("ios", "SDKBridge"),
  android: () => fakeNativeApp("android", "org/usersystem/UserSystemManager"),
  page,
};
