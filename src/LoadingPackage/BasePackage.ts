import { Component } from "#engine";
import { HotUpdateUtil } from "./HotUpdateUtil";

/** Entry point of a code bundle. When added to the scene, it runs the bundle's patch script. */
export class BasePackage extends Component {
  /** The bundle's name. */
  atPackage = "";

  override onLoad() {
    this.exportToWindow();
    this.runHotUpdate();
  }

  exportToWindow() {}

  runHotUpdate() {
    HotUpdateUtil.runScripts(this.atPackage);
  }
}
