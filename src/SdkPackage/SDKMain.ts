/*
 * Passes the client's calls on to the publisher's SDK and the SDK's answers back to the client.
 * `initSdkHandler` has to run first: it finds the SDK and publishes the functions the client
 * calls. Answers return through `notifyClient`. The start and the login keep their state here, so
 * a repeated call can be answered from it.
 */
import { Component, later, publish, published, reportError, runSafely } from "#engine";
import {
  host,
  SdkCallbackType,
  type SdkFunctions,
  type SdkLoginRecord,
  SdkOperation,
  type SdkPayRecord,
  type SdkShareRecord,
} from "#host";
import { checkForUpdate } from "./checkForUpdate";
import { invitation, loginRecord, publisherOrder, type RoleAction, roleEvent } from "./publisherRecords";
import { type PublisherAnswer, type PublisherLogin, type PublisherSdk, SUCCESS } from "./publisherSdkTypes";

declare global {
  interface PublishedClasses {
    zadev: PublisherSdk;
  }
}

const UPDATE_CHECK_SECONDS = 2;
/** Then a failed or unanswered start is repeated, and the player may repeat an unanswered login. */
const RETRY_SECONDS = 10;
const START_FAILED = "SDK初始化失败";

/**
 * Operations listed here are sent to the publisher as role events; `extraAPI` handles the others
 * itself.
 */
const roleActions: { [operation in SdkOperation]?: RoleAction } = {
  [SdkOperation.SDK_RECORD_CHOOSE_SERVER]: "serverEvent",
  [SdkOperation.SDK_RECORD_ENTER_SERVER]: "loginEvent",
  [SdkOperation.SDK_RECORD_CREATE_ROLE]: "CreateRole",
  [SdkOperation.SDK_RECORD_LEVEL_UPDATE]: "levelEvent",
};

/**
 * Connects the client with the publisher's SDK on mini-game hosts. The SDK may start long before the client, so this
 * class keeps its results until the client asks for them.
 */
export class SDKMain extends Component implements Omit<SdkFunctions, "onSDKCallback"> {
  private gameSdk!: PublisherSdk;
  /**
   * Set once a start has been asked for, while `isReady` waits for the SDK's successful answer.
   */
  private isInit = false;
  private isReady = false;
  private isLogining = false;
  private loginData?: SdkLoginRecord;
  private sharedData: SdkShareRecord = {};
  /** Ids of those already listened to. */
  private adUnits = new Set<string>();
  private adId?: string;

  initSdkHandler() {
    const sdk = published("zadev");
    if (!sdk) {
      // The whole method is repeated, because nothing can be published before the SDK is there.
      later(RETRY_SECONDS, () => this.initSdkHandler());
      host.toast?.(START_FAILED);
      return reportError("this page offers no publisher's SDK");
    }
    this.gameSdk = sdk;
    publish({
      sdkInit: () => this.sdkInit(),
      sdkLogin: () => this.sdkLogin(),
      sdkLogout: () => this.sdkLogout(),
      sdkPay: (record) => this.sdkPay(record),
      extraAPI: (operation, data) => this.extraAPI(operation, data),
    });
    host.app?.showShareMenu?.({ withShareTicket: true, menus: ["shareAppMessage", "shareTimeline"] });
    host.app?.onShareAppMessage?.(() => this.createInvitation());
    // The SDK starts without waiting for the client's own `sdkInit`.
    later(0.001, () => this.sdkInit());
    // An error here would end the client's start.
    runSafely("notify_cp failed", () => sdk.notify_cp(() => console.log("notify_cp answered")));
  }

  sdkInit() {
    if (this.isReady) notifyClient(SdkCallbackType.INIT, {});
    if (this.isInit) return;
    this.isInit = true;
    this.startSdk();
    later(UPDATE_CHECK_SECONDS, () => runSafely("the update check failed", checkForUpdate));
  }

  private startSdk() {
    if (this.isReady) return;
    // Planned before the SDK is called, so it also covers a start that is never answered. Once the
    // SDK is ready, the check above ends the repetition.
    later(RETRY_SECONDS, () => this.startSdk());
    const onAnswer = (answer?: PublisherAnswer) => {
      // Several tries may be answered. After a success, a late failure must neither reset the
      // state nor show a message.
      if (this.isReady) return;
      this.isReady = answer?.code === SUCCESS;
      if (this.isReady) notifyClient(SdkCallbackType.INIT, {});
      else host.toast?.(START_FAILED);
    };
    // A thrown error is treated like a failed answer, so the player sees the message at once.
    if (!runSafely("the publisher's SDK did not start", () => this.gameSdk.h5_init(onAnswer))) onAnswer();
  }

  sdkLogin() {
    // The client may have missed the record, so it is delivered again until the client sets
    // `noRead` to false.
    if (this.loginData?.noRead) {
      notifyClient(SdkCallbackType.LOGIN, this.loginData);
      return;
    }
    if (this.isLogining || !this.isInit) return;
    this.isLogining = true;
    const stopWaiting = later(RETRY_SECONDS, () => {
      this.isLogining = false;
    });
    const onAnswer = (answer?: PublisherAnswer<PublisherLogin>) => {
      // Otherwise this login's timer could later release the lock of a newer one.
      stopWaiting();
      this.isLogining = false;
      // A successful answer without a `unique_id` is useless to the client and counts as a
      // failure.
      if (answer?.code !== SUCCESS || !answer.data?.unique_id) {
        host.toast?.("登录失败");
        return;
      }
      this.loginData = loginRecord(answer.data);
      notifyClient(SdkCallbackType.LOGIN, this.loginData);
    };
    if (!runSafely("the login can't be opened", () => this.gameSdk.h5_login(onAnswer))) onAnswer();
  }

  sdkLogout() {
    this.gameSdk.h5_logout((answer) => console.log("h5_logout", answer?.code));
  }

  /** Success and failure are only logged: the game server tells the client when the payment is completed. */
  sdkPay(record: SdkPayRecord) {
    this.gameSdk.h5_pay(
      publisherOrder(record),
      () => console.log("h5_pay succeeded"),
      () => console.log("h5_pay failed"),
      () => {
        notifyClient(SdkCallbackType.LOGOUT, "changeAccount");
        host.toast?.("Token expired");
      },
    );
  }

  extraAPI(operation: SdkOperation, data?: any) {
    const action = roleActions[operation];
    if (action) {
      // Before the login the id is undefined.
      this.gameSdk.notify_wd(roleEvent(action, data, this.loginData?.unique_id));
      return;
    }
    switch (operation) {
      case SdkOperation.SDK_DO_SHARE:
        host.app?.shareAppMessage?.({
          ...this.createInvitation(),
          // The share was already reported when the invitation was made, so a failure follows as a
          // second report with code 1.
          fail: () => this.reportShared({ code: 1 }),
        });
        break;
      case SdkOperation.SDK_SET_SHARE_INFO:
        this.sharedData = data;
        host.storage?.setItem("p7_extrasParams", data.p7_extrasParams);
        break;
      case SdkOperation.SDK_CHECK_MSG:
        // A failed or missing check lets the text pass: `ret` is 0 just for a successful answer
        // with `risky` 1.
        this.gameSdk.h5_content_check({ content: data.text }, (result) =>
          data.callback({ ret: result?.code === SUCCESS && result.data?.risky === 1 ? 0 : 1 }),
        );
        break;
      case SdkOperation.SDK_INIT_AD:
        this.listenToAds(data.adId);
        break;
      case SdkOperation.SDK_PLAY_AD:
        this.playAd(data.adId, data.unitId ?? data.sdkAdId);
        break;
      default:
        console.log("the SDK has no such operation", operation);
    }
  }

  /** It counts as shared unless the host reports a failure. */
  private createInvitation() {
    const { message, result } = invitation(this.sharedData);
    this.reportShared(result);
    return message;
  }

  private reportShared(data: object) {
    notifyClient(SdkCallbackType.EXT, { type: SdkOperation.SDK_DO_SHARE, data });
  }

  private playAd(adId: string, unit: string) {
    // Set before the ad is shown, because the listener reads it when the result arrives. One
    // listener serves all ads of a unit, so it can't hold the id itself.
    this.adId = adId;
    this.listenToAds(unit);
    this.gameSdk.h5_show_ad(unit);
  }

  private listenToAds(unit: string) {
    if (this.adUnits.has(unit)) return;
    this.gameSdk.h5_show_init(unit, (result) =>
      notifyClient(SdkCallbackType.EXT, {
        type: SdkOperation.SDK_PLAY_AD,
        data: { adId: this.adId, isEnd: result?.resultCode === 1 },
      }),
    );
    // Added after the call, so a unit whose `h5_show_init` throws can be tried again.
    this.adUnits.add(unit);
  }
}

function notifyClient(type: SdkCallbackType, data: unknown) {
  // Nothing happens while the client has no callback published; the start and the login can be
  // asked for again later.
  published("onSDKCallback")?.(type, data);
}
