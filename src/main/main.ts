import { reportError } from "#engine";
import { startClient } from "./start";
import { stage } from "./stage";

startClient();
stage
  .show(document.getElementById("game") as HTMLCanvasElement)
  .catch((error) => reportError("this browser can't draw the game", error));
