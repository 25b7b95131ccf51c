import { reportError } from "#engine";
import { detectHost, setHost, simulateHostApp } from "#host";
import { loadBundle } from "./bundles";
import { globals } from "./globals";
import { LoadingScreen } from "./LoadingScreen";
import { openConsole } from "./openConsole";
import { showPageNotice } from "./pageNotice";
import { stage } from "./stage";
import { startClient } from "./start";
import { startupTexts } from "./startupTexts";

/** Milliseconds for which the page's own picture and dots are enough, and for which they wait for ours at most. */
const HEAD_START = 500;
const LONGEST_WAIT = 3000;
/** Milliseconds in which a graphics card that has lost the picture mostly brings it back. */
const RECOVERY = 4000;

/** Waking the graphics card takes its time, in which the first questions are already on their way to the servers. */
async function start() {
  showPageNotice("");
  setHost(import.meta.env?.MODE === "release" ? detectHost() : simulateHostApp(detectHost()));
  globals.openConsole ??= openConsole;
  startClient();
  await Promise.race([
    Promise.all([loadBundle("ThreeLibs"), loadBundle("LoadingPackage")]),
    wait(HEAD_START),
  ]);
  await Promise.race([LoadingScreen.backgroundReady, wait(LONGEST_WAIT)]);
  const canvas = document.getElementById("game") as HTMLCanvasElement;
  await stage.show(canvas);
  // Its picture would shine out beside a game that leaves some of the page free.
  document.body.style.backgroundImage = "none";
  tellOfLosses(canvas);
}

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

function tellOfLosses(canvas: HTMLCanvasElement) {
  let waiting: ReturnType<typeof setTimeout>;
  canvas.addEventListener("webglcontextlost", () => {
    waiting = setTimeout(() => showPageNotice(startupTexts().lostPicture), RECOVERY);
  });
  canvas.addEventListener("webglcontextrestored", () => {
    clearTimeout(waiting);
    showPageNotice("");
  });
}

start()
  .catch((error) => {
    reportError("this browser can't draw the game", error);
    showPageNotice(startupTexts().noPicture);
  })
  .finally(() => document.getElementById("dots")?.remove());
