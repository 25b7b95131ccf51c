/*
 * Shows the loading screen, loads two bundles in parallel, and only then looks up LoadingMain,
 * adding it to the stage's root if it is published.
 */
import { Component, published } from "#engine";
import { loadBundle } from "./bundles";
import { LoadingScreen } from "./LoadingScreen";
import { stage } from "./stage";

export class FirstScreen extends Component {
  override onLoad() {
    LoadingScreen.show();
    void this.startGame();
  }

  private async startGame() {
    await Promise.all([loadBundle("ThreeLibs"), loadBundle("LoadingPackage")]);
    const LoadingMain = published("LoadingMain");
    if (LoadingMain) stage.root.addComponent(LoadingMain);
  }
}
