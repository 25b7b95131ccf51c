import { reportError } from "#engine";
import { detectHost, useHost } from "#host";
import { loadBundle } from "./bundles";
import { openConsole } from "./openConsole";
import { stage } from "./stage";
import { startClient } from "./start";
import { values } from "./values";

/** Milliseconds for which the page's own picture is enough. */
const HEAD_START = 500;

/** Waking the graphics card takes its time, in which the first questions are already on their way to the servers. */
async function start() {
  useHost(detectHost());
  values.openConsole ??= openConsole;
  startClient();
  await Promise.race([
    Promise.all([loadBundle("ThreeLibs"), loadBundle("LoadingPackage")]),
    new Promise((resolve) => setTimeout(resolve, HEAD_START)),
  ]);
  await stage.show(document.getElementById("game") as HTMLCanvasElement);
}

start().catch((error) => reportError("this browser can't draw the game", error));
