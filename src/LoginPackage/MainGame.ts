/*
 * Boots the game on its node: it sets the frame rate, starts the UI on the stage, then adds the
 * core component before the login one, initialising each at once.
 */
import { CoreMain } from "#core";
import { Component } from "#engine";
import { DomTextEditor, editing, UIRoot } from "#uikit";
import { AppConfig } from "../main/AppConfig";
import { stage } from "../main/stage";
import { LoginMain } from "./LoginMain";
import { loadGamePackage } from "./loadGamePackage";
import { SDKUtil } from "./Utils/SDKUtil";

export class MainGame extends Component {
  startGame() {
    stage.frameRate = SDKUtil.isVerifyApp() ? 60 : 30;
    UIRoot.start(stage);
    const canvas = globalThis.document?.getElementById("game");
    // Without a DOM, or without an element of that id, no editor is installed.
    if (canvas) editing.editor = new DomTextEditor(canvas as HTMLCanvasElement);
    this.node.addComponent(CoreMain).initPackage(AppConfig);
    this.node.addComponent(LoginMain).initPackage();
  }

  loadGamePackage() {
    void loadGamePackage();
  }
}
