import { Component } from "#engine";
import { HotUpdateUtil } from "./HotUpdateUtil";

/**
 * Entry point of a code bundle: when added to the scene, it publishes the bundle's classes as globals and runs its
 * patch script.
 */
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
