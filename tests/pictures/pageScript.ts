import { addFont, Clock, Node, Stage } from "#engine";
import { UIRoot } from "#uikit";
import { countDrawCalls } from "../../tools/picture/countDrawCalls";
import { scenes } from "./scenes";
import { addPackage } from "./testUiPackage";

// This script draws the test scenes in a browser page that contains the engine but not the game.

export interface Shot {
  name: string;
  /** PNG file in a data URL. */
  picture: string;
  drawCalls: number;
}

declare global {
  /** `font`: a font file with all characters of the scenes, in base64. */
  var photograph: (font: string) => Promise<Shot[]>;
}

globalThis.photograph = async (font) => {
  await addFont(
    "Pictures",
    700,
    Uint8Array.from(atob(font), (letter) => letter.charCodeAt(0)),
  );
  const canvas = document.querySelector("canvas")!;
  const { width, height } = canvas.parentElement!.getBoundingClientRect();
  const stage = new Stage(width, height);
  const root = UIRoot.start(stage);
  await stage.attach(canvas);
  await addPackage();
  const { calls } = countDrawCalls(canvas);
  return Object.entries(scenes).map(([name, fill]) => {
    const container = stage.scene.addChild(new Node(name), 0);
    fill(container);
    Clock.tick(0);
    calls.count = 0;
    stage.draw();
    const shot = { name, picture: canvas.toDataURL(), drawCalls: calls.count };
    container.destroy();
    for (const child of [...root.children]) child.dispose();
    return shot;
  });
};
