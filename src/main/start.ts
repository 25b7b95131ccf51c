/*
 * Registers the loaders of the bundles and puts the first screen on the stage. Registration
 * happens on import, so it's done before `startClient` can be called.
 */
import { registerBundles } from "./bundles";
import { FirstScreen } from "./FirstScreen";
import { stage } from "./stage";

// Functions, so that nothing is requested until `loadBundle` asks, and a retry can import again.
registerBundles({
  ThreeLibs: () => import("../ThreeLibs"),
  LoadingPackage: () => import("../LoadingPackage"),
  ThreeLibs2: () => import("#uikit"),
  SdkPackage: () => import("../SdkPackage"),
  CorePackage: () => import("#core"),
  NetPackage: () => import("#net"),
  LoginPackage: () => import("#login"),
  ClickRecorderPackage: () => import("../ClickRecorderPackage"),
  GamePackage: () => import("../GamePackage/bundle"),
});

export function startClient() {
  stage.scene.addComponent(FirstScreen);
  return stage;
}
