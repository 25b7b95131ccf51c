import { Component, published } from "#engine";
import { UIRoot } from "#uikit";
import { globals } from "../main/globals";
import { LayerDepth } from "./Consts/LayerDepthType";
import { UiKitExtends } from "./Extends/UiKitExtends";
import { UiKitPoolExtension } from "./Extends/UiKitPoolExtension";
import { ViewManager } from "./FMVC/ViewManager";
import { ExtendManager } from "./Manager/ExtendManager";
import { UiKitNodePool } from "./Manager/UiKitNodePool";
import { AssetUtil } from "./Utils/AssetUtil";
import { loadTranslations } from "./Utils/designTranslations";
import { UiKitUtil } from "./Utils/UiKitUtil";

/** Starts the UI framework. Stays on the client's root node until the client ends. */
export class CoreMain extends Component {
  readonly atPackage = "CorePackage";
  /** The UI's layers exist, so screens can be opened. */
  isInit = false;

  override onLoad() {
    published("HotUpdateUtil")?.runScripts(this.atPackage);
  }

  /** Called once, when the file list is loaded and the UI's root exists. */
  initPackage({ RemoteResourceServer, uikitPath }: { RemoteResourceServer: string; uikitPath: string }) {
    ExtendManager.doExtend();
    AssetUtil.FileMd5Map = published("LoadingConfig")?.fileMd5Map ?? undefined;
    AssetUtil.filesInApp = new Set(published("LoadingConfig")?.reversePackFileMd5Map.keys());
    AssetUtil.parcels = published("LoadingConfig")?.parcels ?? undefined;
    AssetUtil.serverAddress = RemoteResourceServer;
    AssetUtil.language = globals.__LANGUAGE__ ?? "CN";
    UiKitUtil.packageFolder = uikitPath;
    if (AssetUtil.language !== "CN") loadTranslations();
    UIRoot.instance.name = "UIRoot";
    ViewManager.init(this, UIRoot.instance);
    this.isInit = true;
    UiKitNodePool.init(ViewManager.getParentLayer(LayerDepth.Zero));
  }

  override update() {
    UiKitExtends.showTexts();
    UiKitPoolExtension.update();
  }
}
