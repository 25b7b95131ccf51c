import { reportError } from "#engine";
import { detectHost, standIn, useHost } from "#host";
import { loadBundle } from "./bundles";
import { firstWords } from "./firstWords";
import { LoadingScreen } from "./LoadingScreen";
import { openConsole } from "./openConsole";
import { sayOnPage } from "./pageWord";
import { stage } from "./stage";
import { startClient } from "./start";
import { values } from "./values";

/** Milliseconds for which the page's own picture and dots are enough, and for which they wait for ours at most. */
const HEAD_START = 500;
const LONGEST_WAIT = 3000;
/** Milliseconds in which a graphics card that has lost the picture mostly brings it back. */
const RECOVERY = 4000;

/** Waking the graphics card takes its time, in which the first questions are already on their way to the servers. */
async function start() {
  sayOnPage("");
  useHost(import.meta.env?.MODE === "release" ? detectHost() : standIn(detectHost()));
  values.openConsole ??= openConsole;
  startClient();
  await Promise.race([
    Promise.all([loadBundle("ThreeLibs"), loadBundle("LoadingPackage")]),
    wait(HEAD_START),
  ]);
  await Promise.race([LoadingScreen.painted, wait(LONGEST_WAIT)]);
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
    waiting = setTimeout(() => sayOnPage(firstWords().lostPicture), RECOVERY);
  });
  canvas.addEventListener("webglcontextrestored", () => {
    clearTimeout(waiting);
    sayOnPage("");
  });
}

start()
  .catch((error) => {
    reportError("this browser can't draw the game", error);
    sayOnPage(firstWords().noPicture);
  })
  .finally(() => document.getElementById("dots")?.remove());
