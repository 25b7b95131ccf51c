/*
 * Brings the client from an empty page to the start of `MainGame`. Each step supplies what the
 * next one needs: the version record gives the server addresses, these lead to the file list, and
 * the list gives the names of patches and login pictures. The code bundles don't depend on this
 * chain and load beside it. Results are shared through `LoadingConfig`, `globals`, `AppConfig` and
 * `HotUpdateUtil.source`. Downloads go through `fetchFile`, which throws on failure and leaves the
 * retrying to its callers.
 */
import { md5 } from "js-md5";
import { loadAsset, publish, published, reportError, requestWithStallRetry, withTimeout } from "#engine";
import { host, storage } from "#host";
import { AppConfig } from "../main/AppConfig";
import { type BundleName, loadBundle } from "../main/bundles";
import { globals } from "../main/globals";
import { LoadingScreen } from "../main/LoadingScreen";
import { retryWithNotice } from "../main/retryWithNotice";
import { BugInfoType, LoadingHttpUtil, LoadingPHPUtil, ReportStepType } from "../NetPackage/Web/start";
import { settings } from "../settings";
import { BasePackage } from "./BasePackage";
import { contentAddresses, isUnderReview } from "./contentAddresses";
import { isCompleteList, keepFileList, keptFileList, readFileList, unpackFileList } from "./fileList";
import { HotUpdateUtil } from "./HotUpdateUtil";
import { LoadingConfig, type VersionRecord } from "./LoadingConfig";
import { SdkStorageUtil } from "./SdkStorageUtil";
import { fetchVersionRecord } from "./updateCheck";

const FIRST_START_INTERVAL_SECONDS = 5;
const FIRST_START_REPORTS = 12;
const FIRST_START_STEP = 5000;

const STORAGE_TIMEOUT_SECONDS = 1;

/**
 * Multiplied by the number of the try: 15 s for the first, 30 s for the second, and 120 s from the
 * eighth on.
 */
const DOWNLOAD_TIMEOUT_MS = { step: 15_000, max: 120_000 };

/**
 * The keys are paths, which `prefetch` translates with the file list. `as const` keeps the kinds
 * as literal types, as its parameter requires.
 */
const LOGIN_FILES = {
  "uikit_ver/login.bin": "text",
  "uikit_ver/login_0.png": "texture",
  "uikit_ver/login_1.png": "texture",
  "bg/login.jpg": "texture",
} as const;

/**
 * `loadLoginRes` reports `Started`, and then either `Loaded` or `Failed`.
 */
enum LoginResources {
  Started = 346,
  Loaded = 347,
  Failed = 4000,
}

// Only for patch scripts.
class LoadingMd5Util {
  static md5 = md5;
}
class AstcExtends {}

/** Starts the client, up to the point where the framework and the login can begin. */
export class LoadingMain extends BasePackage {
  override atPackage = "LoadingPackage";

  /**
   * Doesn't call the base method, so no patch is run for this bundle: the file list that patches
   * are found with isn't loaded yet. `startGame` publishes the classes instead.
   */
  override onLoad() {
    void this.startGame();
  }

  override exportToWindow() {
    publish({ LoadingConfig, LoadingHttpUtil, LoadingPHPUtil, HotUpdateUtil, ReportStepType, BugInfoType });
    publish({ LoadingMd5Util, AstcExtends });
  }

  async startGame() {
    this.exportToWindow();
    AppConfig.init();
    // Must come before `closeLog`, `isCloseCache` and the first report, which read the globals and
    // addresses set here.
    LoadingConfig.initUrls();
    LoadingConfig.closeLog();
    if (LoadingConfig.isCloseCache()) await withTimeout(STORAGE_TIMEOUT_SECONDS, SdkStorageUtil.init());
    host.keepScreenOn?.();
    LoadingPHPUtil.reportStep(ReportStepType.OPEN_GAME);
    this.timeFirstStart();
    // Not awaited yet, so that the bundles load while the version record and the file list are
    // fetched.
    const code = this.loadAllPackage();
    await this.getVersion();
    await this.loadVerList();
    void this.loadLoginRes();
    // The patches must be stored before `MainGame` starts, because `runScripts` looks only once,
    // when a bundle's component loads, and a later patch would not run.
    await Promise.all([code, this.loadAllHotUpdate()]);
    LoadingScreen.showMessage("");
    const MainGame = published("MainGame")!;
    this.node.addComponent(MainGame).startGame();
  }

  /** Asks the backend for the content server's address and this build's settings. */
  async getVersion() {
    LoadingPHPUtil.reportStep(ReportStepType.GET_VERION_START);
    // `takeVersion` is inside the retried function, so a record that it can't process also leads
    // to another try.
    await retryWithNotice("getVersion", async () => this.takeVersion(await fetchVersionRecord()));
    LoadingPHPUtil.reportStep(ReportStepType.GET_VERION_RESULT);
  }

  private takeVersion(record: VersionRecord) {
    // Worked out before anything is stored, so if this throws, the earlier values stay. The domain
    // is replaced only for this calculation; the stored record and `__RES_URL__` keep the address
    // as it was sent.
    const { lists, files } = contentAddresses(
      { ...record, resUrl: record.resUrl?.replace(settings.domain, globals.__URL__) },
      LoadingConfig.isHttps() || globals.__IS_RELEASE__,
      settings,
    );
    LoadingConfig.getVerData = record;
    globals.__RES_URL__ = record.resUrl ?? "";
    LoadingConfig.updatePath = lists;
    LoadingConfig.packagePath = `${lists}GameScript${LoadingConfig.isApp() ? "_app" : ""}/`;
    AppConfig.RemoteResourceServer = LoadingConfig.contentServerOverride ?? files;
    LoadingConfig.version = record.md5;
    // Without an `md5`, the start time stays in place, so each start asks for the list under a new
    // key.
    if (record.md5) LoadingConfig.fileListMd5 = record.md5;
    if (isUnderReview(record)) LoadingConfig.fileListMd5 += `_${Date.now()}`;
    globals.__AGENT_SUFFIX__ = record.platform ?? "";
    if (record.htPlatform) globals.__AGENT_LOGIN__ = record.htPlatform;
  }

  async loadVerList() {
    globals.__USE_WEBP__ = await AppConfig.isSupportWebp();
    const name = LoadingConfig.isApp()
      ? "server_res_list_app.bin"
      : globals.__USE_WEBP__
        ? "server_res_list.bin"
        : "server_res_list_cp.bin";
    // The key changes with the content, so a list kept under the same key is still valid and saves
    // the download.
    const list = keptFileList(LoadingConfig.fileListMd5) ?? (await this.fetchFileList(name));
    LoadingConfig.fileMd5Map = list.nameByPath;
    LoadingConfig.reverseFileMd5Map = list.pathByName;
    LoadingConfig.parcels = list.parcelByName;
    if (LoadingConfig.isApp()) await this.loadPackResMap();
    // Must be set before `loadAllHotUpdate` runs: without a source, `loadHotUpdate` returns
    // silently and the bundles start unpatched.
    HotUpdateUtil.source = {
      // Huawei doesn't allow scripts from outside the package.
      find: (path) => (host.kind === "huawei" ? undefined : list.nameByPath.get(path)),
      download: (file) => fetchFile(AppConfig.RemoteResourceServer + file),
      onFailure: LoadingScreen.failed,
    };
  }

  private async fetchFileList(name: string) {
    const { updatePath, fileListMd5 } = LoadingConfig;
    LoadingPHPUtil.reportStep(ReportStepType.LOAD_MD5_FILE_LIST);
    // Unpacking and checking belong to the try, so a damaged list is downloaded again. It is kept
    // only after the check, or later starts would read the damaged copy.
    const list = await retryWithNotice(`load ${name}`, async () => {
      const text = unpackFileList(await fetchFile(`${updatePath}${name}?${fileListMd5}`));
      const list = readFileList(text);
      if (!isCompleteList(list)) throw new Error("the list is damaged");
      keepFileList(fileListMd5, text);
      return list;
    });
    LoadingPHPUtil.reportStep(ReportStepType.LOAD_MD5_FILE_LIST_END);
    return list;
  }

  /** Without this list, the client also downloads the files that are included in the app. */
  async loadPackResMap() {
    try {
      const { nameByPath, pathByName } = readFileList(
        unpackFileList(await fetchFile("assets/server_res_list_app.bin")),
      );
      LoadingConfig.packFileMd5Map = nameByPath;
      LoadingConfig.reversePackFileMd5Map = pathByName;
    } catch (error) {
      reportError("load assets/server_res_list_app.bin error", error);
    }
  }

  async loadAllHotUpdate() {
    // The method is passed without its class, which works because it refers to `HotUpdateUtil` by
    // name and not by `this`.
    await Promise.all(["CorePackage", "NetPackage", "LoginPackage"].map(HotUpdateUtil.loadHotUpdate));
  }

  async loadAllPackage() {
    const report = async (bundle: BundleName, step: ReportStepType) => {
      await loadBundle(bundle);
      LoadingPHPUtil.reportStep(step);
    };
    await Promise.all([
      loadBundle("ThreeLibs2"),
      this.startSdk(),
      report("CorePackage", ReportStepType.LOAD_CORE_PACKAGE_END),
      report("NetPackage", ReportStepType.LOAD_NET_PACKAGE_END),
    ]);
    // Loaded last, after the framework, the network code and, in mini-games, the SDK.
    await report("LoginPackage", ReportStepType.LOAD_LOGIN_PACKAGE_END);
  }

  /** In mini-games, the login needs it. */
  private async startSdk() {
    if (host.app && !host.isSimulated) {
      await loadBundle("SdkPackage");
      this.node.addComponent(published("SDKMain")!).initSdkHandler();
    }
    // Also reported where there is no SDK to load.
    LoadingPHPUtil.reportStep(ReportStepType.LOAD_SDK_PACKAGE_END);
  }

  private async loadLoginRes() {
    LoadingPHPUtil.reportStep(LoginResources.Started);
    try {
      await Promise.all(Object.entries(LOGIN_FILES).map(([path, kind]) => prefetch(path, kind)));
      LoadingPHPUtil.reportStep(LoginResources.Loaded);
    } catch {
      // Only reported: the login can start without these files, since this is just a head start.
      LoadingPHPUtil.reportStep(LoginResources.Failed);
    }
  }

  /** On a device's first start, reports at intervals that the client still runs, to show when players give up. */
  private timeFirstStart() {
    if (storage.getItem("firstEnterGame") === "1") return;
    // Set before the first report, so a start that the player breaks off still counts as the
    // first.
    storage.setItem("firstEnterGame", "1");
    let reports = 0;
    const report = () => {
      if (globals.__noRpTime__) return this.unschedule(report);
      LoadingPHPUtil.reportStep(FIRST_START_STEP + ++reports);
    };
    // The last argument counts the repeats after the first call: 1 + 11 reports, with the steps
    // 5001 to 5012.
    this.schedule(report, FIRST_START_INTERVAL_SECONDS, FIRST_START_REPORTS - 1);
  }
}

/** Skips files that are included in the app. */
async function prefetch(path: string, kind: "text" | "texture") {
  const name = LoadingConfig.fileMd5Map?.get(path);
  // Compares names, not paths, so a file that the app includes under a different name is still
  // loaded.
  if (name && !LoadingConfig.reversePackFileMd5Map.has(name))
    await loadAsset(AppConfig.RemoteResourceServer + name, { kind, isListed: true });
}

/**
 * Counts every request for an address, including successful ones, and is not reset. The query is
 * part of the key, so a file list with a new hash starts at 1.
 */
const tries = new Map<string, number>();

/**
 * Each further try gets more time, so that slow connections succeed in the end, and takes nothing from the browser's
 * cache, where a damaged file may lie.
 */
async function fetchFile(address: string) {
  const count = (tries.get(address) ?? 0) + 1;
  tries.set(address, count);
  const timeout = Math.min(count * DOWNLOAD_TIMEOUT_MS.step, DOWNLOAD_TIMEOUT_MS.max);
  const { status, body } = await requestWithStallRetry({ address, timeout, ignoresCache: count > 1 });
  if (status !== 200) throw new Error(`${address}: the server answers ${status}`);
  return body;
}

declare global {
  interface PublishedClasses {
    LoadingMain: typeof LoadingMain;
  }
}
