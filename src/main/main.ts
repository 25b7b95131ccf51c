import "./polyfills";
import { reportError } from "#engine";
import { detectHost, setHost, simulateMiniGameApp } from "#host";
import { loadBundle } from "./bundles";
import { globals } from "./globals";
import { LoadingScreen } from "./LoadingScreen";
import { openConsole } from "./openConsole";
import { showPageNotice } from "./pageNotice";
import { stage } from "./stage";
import { startClient } from "./start";
import { startupTexts } from "./startupTexts";

/**
 * Until the canvas is ready, the page's own HTML shows a picture and dots. The canvas waits at most this long for the
 * first bundles, and then for the loading screen's background.
 */
const BUNDLE_TIMEOUT_MS = 500;
const BACKGROUND_TIMEOUT_MS = 3000;
/** If a lost WebGL context isn't restored in this time, the player sees a message. */
const CONTEXT_TIMEOUT_MS = 4000;

/** Starting WebGL takes a while, so the first requests are sent before it. */
async function start() {
  // Fails in old browsers that can't decode the game's pictures. Their players see a message.
  await createImageBitmap(new ImageData(1, 1), { premultiplyAlpha: "premultiply" });
  showPageNotice("");
  setHost(import.meta.env?.MODE === "release" ? detectHost() : simulateMiniGameApp(detectHost()));
  globals.openConsole ??= openConsole;
  startClient();
  await Promise.race([
    Promise.all([loadBundle("ThreeLibs"), loadBundle("LoadingPackage")]),
    wait(BUNDLE_TIMEOUT_MS),
  ]);
  await Promise.race([LoadingScreen.backgroundReady, wait(BACKGROUND_TIMEOUT_MS)]);
  const canvas = document.getElementById("game") as HTMLCanvasElement;
  await stage.show(canvas);
  // On very tall screens, the page's background picture would be visible above and below the game.
  document.body.style.backgroundImage = "none";
  watchContextLoss(canvas);
}

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

function watchContextLoss(canvas: HTMLCanvasElement) {
  let noticeTimer: ReturnType<typeof setTimeout>;
  canvas.addEventListener("webglcontextlost", () => {
    noticeTimer = setTimeout(() => showPageNotice(startupTexts().lostPicture), CONTEXT_TIMEOUT_MS);
  });
  canvas.addEventListener("webglcontextrestored", () => {
    clearTimeout(noticeTimer);
    showPageNotice("");
  });
}

start()
  .catch((error) => {
    reportError("this browser can't draw the game", error);
    showPageNotice(startupTexts().noPicture);
  })
  .finally(() => document.getElementById("dots")?.remove());
