/*
 * Asks the web backend for the game's version and reports loading steps and errors to it. All
 * three requests go through the local `send`, which adds the key and the time before
 * `LoadingHttpUtil` takes over. Steps wait in a queue with one request running at a time, and its
 * outcome starts the next. Storage remembers finished steps and the server version between runs,
 * whereas known errors are kept in memory only.
 */
import { runSafely } from "#engine";
import { host, storage } from "#host";
import { globals } from "../../../main/globals";
import { laterClasses } from "./classesOfLaterBundles";
import { getDeviceId } from "./deviceId";
import { LoadingHttpUtil } from "./LoadingHttpUtil";
import { type BugInfoType, ReportStepType } from "./LoadingPHPType";
import type { WebParams, WebReply } from "./SignedHttpClient";

const SERVER_VERSION_KEY = "getVersion_serverVer";
/** Steps from this number on are reported every time, the others once per device and channel. */
const REPEATED_STEPS = 10_000;
const UNKNOWN_NAME = "unknown1";

/** Requests to the web backend, from the game's start on. */
export class LoadingPHPUtil {
  /** About the player, sent with reports. The login and the game fill it in. */
  static rpInfo: Record<
    "userName" | "uintServerId" | "roleName" | "userId" | "playerLevel",
    string | number
  > = {
    userName: "-1",
    uintServerId: "-1",
    roleName: "-1",
    userId: "-1",
    playerLevel: "-1",
  };

  /**
   * Steps still waiting; the one being sent has already been taken out.
   */
  private static reportStepList: number[] = [];
  /** A step, not an error. */
  static isReporting = false;
  private static reportBugMap = new Set<string>();

  static getDeviceId = getDeviceId;

  /** Which version of the game to load, and from where. */
  static getVersion(onSuccess?: (reply: WebReply) => void, onFailed?: (failure: WebReply) => void) {
    // Text that is not a number gives NaN, for which 2 is sent below; null or an empty text would
    // count as 0 and be sent as such.
    const serverVer = Number(storage.getItem(SERVER_VERSION_KEY));
    const isApp = host.kind === "ios" || host.kind === "android";
    send("get_version", laterClasses.LoadingConfig.centerURL, {
      isGet: true,
      params: {
        appVer: globals.__APP_VERSION__,
        codeVer: globals.__SCRIPT_VERSION__,
        experience: 0,
        osCode: isApp ? 3 : 2,
        platform: globals.__AGENT_CODE__,
        channelId: globals.__CHANNEL_ID__,
        endMicro: 1,
        serverVer: Number.isNaN(serverVer) ? 2 : serverVer,
        fixVersion: host.kind === "wechat" ? 1 : 0,
      },
      onSuccess(reply) {
        // The caller goes first, so if it throws, the new version is not stored.
        onSuccess?.(reply);
        store(SERVER_VERSION_KEY, reply.data?.serverVer);
      },
      onFailed,
    });
  }

  /** Reports are sent one after the other, in the order of the calls. */
  static reportStep(reached = 0) {
    // A call without a step adds nothing and only moves the queue on, as `sendNext` does.
    if (reached > 0) LoadingPHPUtil.reportStepList.push(reached);
    if (LoadingPHPUtil.isReporting) return;
    let next: number | undefined;
    // Takes steps until one still needs sending: with 3 and 5 waiting and 3 stored, 3 is dropped
    // and 5 is sent. Checking here, not when a step is added, also catches a duplicate that was
    // queued while its twin was still running.
    do next = LoadingPHPUtil.reportStepList.shift();
    while (next !== undefined && isReported(next));
    if (next === undefined) return;
    const step = next;
    LoadingPHPUtil.isReporting = true;
    // Runs after success and failure alike, so a failed step doesn't block those behind it. The
    // flag must be cleared first, or `reportStep` would return at once.
    const sendNext = () => {
      LoadingPHPUtil.isReporting = false;
      LoadingPHPUtil.reportStep();
    };
    send("report_step", laterClasses.LoadingConfig.reportStepURL, {
      params: stepParams(step),
      filterRepeat: false,
      onSuccess() {
        // Must come before `sendNext`, whose search relies on the stored mark. A failed step gets
        // no mark and can be reported again by a later call.
        if (step < REPEATED_STEPS) store(stepKey(step), 1);
        sendNext();
      },
      onFailed: sendNext,
    });
  }

  /** Only in release builds, and each error once per run. Errors with the same `key` count as the same. */
  static reportBug(kind: BugInfoType, text: string, key?: string) {
    // `encodeURI` throws on half a surrogate pair, so such halves are replaced first; with the `u`
    // flag, complete pairs don't match and stay intact.
    const escaped = encodeURI(text.replace(/\p{Surrogate}/gu, "\uFFFD"));
    const id = key ?? escaped;
    if (LoadingPHPUtil.reportBugMap.has(id)) return;
    // Noted before the build is checked and before the outcome is known, so a failed report is not
    // repeated in this run.
    LoadingPHPUtil.reportBugMap.add(id);
    if (!globals.__IS_RELEASE__ || globals.__AGENT_CODE__ === "test") return;
    const { userName, roleName, uintServerId, playerLevel } = LoadingPHPUtil.rpInfo;
    send("report_bug", laterClasses.LoadingConfig.testCenterURL, {
      params: {
        bugType: kind,
        appVersion: globals.__APP_VERSION__,
        codeVer: globals.__SCRIPT_VERSION__,
        osCode: globals.ENGINE_TARGET_PLATFORM,
        platform: platform(),
        username: userName,
        rolename: roleName,
        reportBug: escaped,
        serverId: uintServerId,
        level: playerLevel,
      },
      filterRepeat: false,
    });
  }
}

interface BootCall {
  params: WebParams;
  isGet?: boolean;
  filterRepeat?: boolean;
  onSuccess?: (reply: WebReply) => void;
  onFailed?: (failure: WebReply) => void;
}

function send(action: string, ip: string, { params, ...options }: BootCall) {
  const key = laterClasses.LoadingConfig.logkey;
  // `time` is set here, before the client signs the parameters, and replaces one given by the
  // caller.
  LoadingHttpUtil.send({ ip, action, key, params: { ...params, time: Date.now() }, ...options });
}

/** Each detail about the player is included only from the step on at which it is known. */
function stepParams(step: number): WebParams {
  const { userName, uintServerId, roleName, userId, playerLevel } = LoadingPHPUtil.rpInfo;
  // An empty or zero value also gives way to the substitute: a level of 0 is sent as "-1".
  const from = <Value>(first: ReportStepType, value: Value, otherwise: Value) =>
    step >= first ? value || otherwise : otherwise;
  return {
    appVer: globals.__APP_VERSION__,
    codeVer: globals.__SCRIPT_VERSION__,
    deviceId: getDeviceId(),
    osCode: globals.ENGINE_TARGET_PLATFORM,
    platform: platform(),
    username: from(ReportStepType.SDK_LOGIN_SUCCESS, userName, UNKNOWN_NAME),
    serverId: from(ReportStepType.GET_RECOMMEND_SERVER, uintServerId, "-1"),
    roleName: from(ReportStepType.GAME_INIT_END, roleName, UNKNOWN_NAME),
    playerId: from(ReportStepType.GAME_INIT_END, userId, "-1"),
    roleLevel: from(ReportStepType.GAME_INIT_END, playerLevel, "-1"),
    step,
    phoneType: "-1",
  };
}

function platform() {
  return globals.__AGENT_SUFFIX__ || globals.__AGENT_CODE__;
}

function isReported(step: number) {
  // `store` writes the number 1 as text, hence the comparison with "1".
  return step < REPEATED_STEPS && storage.getItem(stepKey(step)) === "1";
}

function stepKey(step: number) {
  // For device "abc" without a channel, step 7 gives "reportStep_abc_-1_7". Another format would
  // make finished steps count as new.
  return `reportStep_${getDeviceId()}_${globals.__CHANNEL_ID__ || "-1"}_${step}`;
}

function store(key: string, value: unknown) {
  // An undefined value leaves the stored one as it was, for instance when a reply has no
  // `serverVer`.
  if (value !== undefined) runSafely(`"${key}" was not stored`, () => storage.setItem(key, String(value)));
}
