import {
  Clock,
  decodeTexture,
  freeTexture,
  Label,
  later,
  Node,
  Picture,
  RoundedBox,
  requestWithStallRetry,
} from "#engine";
import { RetryPanel } from "./RetryPanel";
import { stage } from "./stage";
import { startupTexts } from "./startupTexts";

/** On the page's own server, because the content server's address isn't known yet. */
const PICTURE = "loading/loading_bg.webp";
/** Until the next of the waiting dots lights up. */
const DOT_SECONDS = 0.5;
const DOTS = 3;
/** Failures in a row, or seconds without a real screen. */
const MESSAGE_THRESHOLDS = { failures: 3, seconds: 6 };

/** Shown before UI packages are loaded. */
export class LoadingScreen {
  private static current?: LoadingScreen;
  static message = "";
  /** Also resolves if the picture can't be loaded. */
  static backgroundReady = Promise.resolve();

  readonly node = new Node("loading");
  private readonly scene = new Picture("scene");
  private readonly hint = new Label("hint");
  private readonly dots = new Node("dots");
  private readonly retry = new RetryPanel();
  private readonly cleanups: (() => void)[];
  private background?: Picture["texture"];
  private readonly cancelSlowHint = later(MESSAGE_THRESHOLDS.seconds, () => {
    if (!LoadingScreen.message) LoadingScreen.showMessage(startupTexts().slow);
  });

  private constructor() {
    const { node, scene, hint, dots, retry } = this;
    node.order = -1;
    retry.active = false;
    for (const part of [scene, hint, dots, retry]) node.addChild(part);
    for (let index = 0; index < DOTS; index++) dots.addChild(dot(40 * (index - 1)));
    const start = Clock.now();
    this.cleanups = [
      stage.onFit(() => this.arrange()),
      Clock.onFrame(() => {
        const shown = Math.floor((Clock.now() - start) / DOT_SECONDS) % (DOTS + 1);
        for (const [index, { view }] of dots.children.entries()) view.alpha = index < shown ? 1 : 0.25;
      }),
    ];
    stage.scene.addChild(node);
    this.arrange();
  }

  static show() {
    LoadingScreen.current?.close();
    const screen = new LoadingScreen();
    LoadingScreen.current = screen;
    LoadingScreen.backgroundReady = screen.loadBackground();
  }

  /** Called when the first real screen is shown. */
  static showOnlyBackground() {
    const screen = LoadingScreen.current;
    screen?.cancelSlowHint();
    LoadingScreen.showMessage("");
    if (screen) screen.hint.active = screen.dots.active = false;
  }

  static hide() {
    LoadingScreen.current?.close();
    LoadingScreen.current = undefined;
  }

  /** For screens that reuse the picture while this screen exists. */
  static get backgroundTexture() {
    return LoadingScreen.current?.background;
  }

  /** Called when a required step of the start has failed `times` times in a row. */
  static failed(times: number) {
    if (times >= MESSAGE_THRESHOLDS.failures) LoadingScreen.showMessage(startupTexts().reconnecting, true);
  }

  static recovered() {
    if (LoadingScreen.current?.retry.active) LoadingScreen.showMessage("");
  }

  static showMessage(text: string, canRetry = false) {
    LoadingScreen.message = text;
    const screen = LoadingScreen.current;
    if (!screen) return;
    screen.retry.active = canRetry;
    screen.hint.setText(text, { size: 24, color: "#FFF3D9", stroke: ["#2A1A1C", 5] });
  }

  /** If that fails, the background stays dark. */
  private async loadBackground() {
    const texture = (await loadPicture()) ?? (await loadPicture(true));
    if (!texture) return;
    if (!this.node.isValid) return freeTexture(texture);
    this.background = texture;
    this.scene.show(texture);
    this.arrange();
  }

  private arrange() {
    const { width, height, designWidth } = stage;
    const { scene, hint, dots, retry } = this;
    scene.setPosition(width / 2, height / 2);
    // In a wide window the picture covers only the middle, like the game itself.
    scene.scale = Math.max(designWidth / (scene.width || 1), height / (scene.height || 1));
    dots.setPosition(width / 2, 170);
    hint.setPosition(width / 2, 100);
    retry.setPosition(width / 2, height / 2);
  }

  private close() {
    for (const cleanup of this.cleanups) cleanup();
    this.cancelSlowHint();
    const { background } = this;
    this.node.destroy();
    if (background) freeTexture(background);
  }
}

async function loadPicture(ignoresCache = false) {
  const response = await requestWithStallRetry({ address: PICTURE, ignoresCache }).catch(() => undefined);
  return response?.status === 200 ? decodeTexture(response.body) : null;
}

function dot(x: number) {
  const node = new Node();
  for (const [radius, fill] of [
    [10.5, "#2A1A1C"],
    [7.5, "#FFF3D9"],
  ] as const) {
    const disc = new RoundedBox();
    disc.draw(2 * radius, 2 * radius, radius, fill);
    disc.position.set(-radius);
    node.addContent(disc);
  }
  node.x = x;
  return node;
}
