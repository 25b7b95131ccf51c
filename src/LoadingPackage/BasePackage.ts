import { Component } from "#engine";
import { HotUpdateUtil } from "./HotUpdateUtil";

/** A bundle's way in: once on the scene, it publishes the bundle's classes and lets its patch change them. */
export class BasePackage extends Component {
  /** The bundle's name. */
  atPackage = "";

  override onLoad() {
    this.exportToWindow();
    this.runHotUpdate();
  }

  /** Puts the bundle's classes on the global object. */
  exportToWindow() {}

  runHotUpdate() {
    HotUpdateUtil.runScripts(this.atPackage);
  }
}
