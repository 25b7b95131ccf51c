/*
 * Publishes a bundle's classes before running its patch, because the script looks them up by name.
 */
import { Component } from "#engine";
import { HotUpdateUtil } from "./HotUpdateUtil";

/** Entry point of a code bundle. */
export class BasePackage extends Component {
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
