import { reportError } from "#engine";
import { stage } from "./stage";
import { startClient } from "./start";

startClient();
stage
  .show(document.getElementById("game") as HTMLCanvasElement)
  .catch((error) => reportError("this browser can't draw the game", error));
