import { published } from "#engine";
import { LoadingPHPUtil, ReportStepType } from "#net";
import { HotUpdateUtil } from "../LoadingPackage/HotUpdateUtil";
import { loadBundle } from "../main/bundles";
import { stage } from "../main/stage";

let isLoading = false;

/** Also starts it, without waiting for the login. */
export async function loadGamePackage() {
  if (isLoading) return;
  isLoading = true;
  await Promise.all([loadBundle("GamePackage"), HotUpdateUtil.loadHotUpdate("GamePackage")]);
  LoadingPHPUtil.reportStep(ReportStepType.LOAD_GAME_PACKAGE_END);
  const GameMain = published("GameMain");
  if (!GameMain) return;
  const game = stage.root.addComponent(GameMain);
  game.initPackage();
  game.startGame();
}
