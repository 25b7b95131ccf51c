import { reportError } from "#engine";
import { loadBundle } from "./bundles";
import { stage } from "./stage";
import { startClient } from "./start";

/** Milliseconds for which the page's own picture is enough. */
const HEAD_START = 500;

/** Waking the graphics card takes its time, in which the first questions are already on their way to the servers. */
async function start() {
  startClient();
  await Promise.race([
    Promise.all([loadBundle("ThreeLibs"), loadBundle("LoadingPackage")]),
    new Promise((resolve) => setTimeout(resolve, HEAD_START)),
  ]);
  await stage.show(document.getElementById("game") as HTMLCanvasElement);
}

start().catch((error) => reportError("this browser can't draw the game", error));
