/*
 * Turns the browser's host into one that looks like a WeChat or Douyin host, chosen by the `host`
 * query parameter; with another value the browser's host is returned unchanged. The app functions
 * are imitated with page means: a dashed button over the canvas, a visit count in localStorage,
 * encrypted club data and a MediaRecorder on the canvas. The club button and the club data share
 * the count, so tapping the button changes what getGameClubData reports.
 */
import type { Host } from "./Host";
import type { ClubButtonOptions, GameRecorder, MiniGameAppApi } from "./MiniGameAppApi";

const SECOND_MS = 1000;
const CLUB = "standIn_club";
const JOINED = 1;
/**
 * The key text has 16 characters, which makes a 128-bit AES key. importKey accepts only 16, 24 or
 * 32 bytes, so a replacement must keep to one of these lengths.
 */
const PLAYER = { openid: "stand-in", session_key: btoa("a key for trials") };

/** Lets developers test app features in a browser, with `?host=wechat` or `?host=bytedance`. */
export function simulateMiniGameApp(browser: Host): Host {
  const kind = browser.query.host;
  if (kind !== "wechat" && kind !== "bytedance") return browser;
  // Later spreads win, so a function of the chosen app replaces a common one of the same name.
  return { ...browser, kind, app: { ...commonFunctions(), ...apps[kind](browser) }, isSimulated: true };
}

const canvas = () => document.getElementById("game") as HTMLCanvasElement;

const commonFunctions = (): MiniGameAppApi => ({
  getSystemInfoSync() {
    const { clientWidth: screenWidth, clientHeight: screenHeight } = canvas();
    return { platform: "android", appName: "Douyin", screenWidth, screenHeight };
  },
});

const apps: Record<"wechat" | "bytedance", (browser: Host) => MiniGameAppApi> = {
  wechat: () => ({
    getAppBaseInfo: () => ({ SDKVersion: "3.0.0" }),
    getStorageSync: (key) => (key === "xc_wxInfo" ? PLAYER : ""),
    createGameClubButton: clubButton,
    getGameClubData: ({ dataTypeList, success, fail }) => {
      // Before the first tap the item is null, which Number turns into 0.
      const visits = Number(localStorage.getItem(CLUB));
      const now = Math.floor(Date.now() / 1000);
      // The joining type is answered with a time in Unix seconds, other types with the count.
      // After 3 visits, type 1 gives the current time and type 3 gives 3; without visits both give
      // 0.
      const countOf = (type: number) => (type === JOINED && visits > 0 ? now : visits);
      const dataList = dataTypeList.map(({ type }) => ({ dataType: { type }, value: countOf(type) }));
      encrypt(JSON.stringify({ dataList })).then(success, fail);
    },
    authorize: ({ success }) => success?.({}),
  }),

  bytedance: ({ query }) => ({
    getLaunchOptionsSync: () => ({ query, scene: query.scene }),
    checkScene: ({ success }) => success?.({ isExist: true }),
    // Calls success first, because setting location.search reloads the page. The present query is
    // kept, including `host`, so the simulation goes on after the reload.
    navigateToScene({ success }) {
      success?.({});
      // This scene number means that the player has tapped the game in the app's side bar.
      location.search = String(new URLSearchParams({ ...query, scene: "023040" }));
    },
    addShortcut: ({ success }) => success?.({}),
    getGameRecorderManager: recorder,
    shareAppMessage({ extra, success }) {
      if (extra?.videoPath) open(String(extra.videoPath), "_blank", "noopener");
      success?.({});
    },
  }),
};

/** Each tap counts as a visit to the club. */
function clubButton({ style }: ClubButtonOptions) {
  // The style is relative to the canvas, but a fixed element is placed relative to the window.
  // With the canvas at 200 and style.left at 20, the button is at 220px.
  const { left, top } = canvas().getBoundingClientRect();
  const button = document.createElement("button");
  Object.assign(button.style, {
    position: "fixed",
    left: `${left + style.left}px`,
    top: `${top + style.top}px`,
    width: `${style.width}px`,
    height: `${style.height}px`,
    background: "none",
    border: "2px dashed #fff8",
  });
  document.body.append(button);
  // Registered before onTap can add a callback, so the visit is already counted when the game
  // reacts to the tap.
  button.addEventListener("click", () =>
    localStorage.setItem(CLUB, String(Number(localStorage.getItem(CLUB)) + 1)),
  );
  return {
    show: () => void (button.hidden = false),
    hide: () => void (button.hidden = true),
    destroy: () => button.remove(),
    onTap: (callback: () => void) => button.addEventListener("click", callback),
  };
}

const bytesOf = (base64: string) => Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
/**
 * Each byte becomes an argument of its own, so this suits only short data such as these replies.
 */
const base64Of = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));

async function encrypt(text: string) {
  // CBC needs a fresh IV for each message, and the reader needs the same one to decrypt, so it is
  // returned with the data.
  const iv = crypto.getRandomValues(new Uint8Array(16));
  const key = await crypto.subtle.importKey("raw", bytesOf(PLAYER.session_key), "AES-CBC", false, [
    "encrypt",
  ]);
  const encrypted = await crypto.subtle.encrypt({ name: "AES-CBC", iv }, key, new TextEncoder().encode(text));
  return { encryptedData: base64Of(new Uint8Array(encrypted)), iv: base64Of(iv) };
}

function recorder(): GameRecorder {
  let media: MediaRecorder | undefined;
  // Looked up when an event arrives, so callbacks may be set before or after start. A second
  // callback for the same event replaces the first.
  const listeners: Partial<Record<"start" | "pause" | "resume" | "error", (event: unknown) => void>> = {};
  let onStop: (recording: { videoPath: string }) => void = () => {};
  return {
    start({ duration }) {
      // The timer below must stop this recording and not a later one, which `media` may point to
      // by then.
      const own = new MediaRecorder(canvas().captureStream(30));
      media = own;
      for (const name of ["start", "pause", "resume", "error"] as const)
        own.addEventListener(name, (event) => listeners[name]?.(event));
      // As start gets no time slice, the data comes in one piece after the recording stops, which
      // makes this the moment to report the video.
      own.addEventListener("dataavailable", ({ data }) => onStop({ videoPath: URL.createObjectURL(data) }));
      own.start();
      // The duration is in seconds. The check skips a recording that was stopped earlier.
      setTimeout(() => own.state !== "inactive" && own.stop(), duration * SECOND_MS);
    },
    stop: () => media?.stop(),
    pause: () => media?.pause(),
    resume: () => media?.resume(),
    onStart: (callback) => void (listeners.start = callback),
    onPause: (callback) => void (listeners.pause = callback),
    onResume: (callback) => void (listeners.resume = callback),
    onError: (callback) => void (listeners.error = callback),
    onStop: (callback) => void (onStop = callback),
  };
}
