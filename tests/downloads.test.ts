/*
 * Starts fresh clients against the sandbox's content server and checks how they download, store
 * and repair their files. Most tests wrap the device's `request` to record addresses, hold answers
 * back or cut them off. The patch tests instead build a content folder of their own, whose file
 * list has one more line. The wrappers read the imported `client` only when a request comes,
 * because each start replaces it.
 */
import { cpSync, mkdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from "node:fs";
import { dirname, join, resolve } from "node:path";
import { strFromU8, strToU8, unzipSync, zipSync } from "fflate";
import { md5 } from "js-md5";
import { expect, test } from "vitest";
import type { Host } from "#host";
import { CONTENT_DIR } from "../sandbox/buildFolders";
import { patchEntries } from "../tools/content/patches";
import { client, NO_SDK, nextAlert, startFresh, tapEnter, temporaryFolder } from "./restartingClient";

/**
 * Absolute, because `patched` uses it as the target of symbolic links, and a relative target would
 * be resolved from the link's own folder.
 */
const CONTENT = resolve(CONTENT_DIR);
const LIST = "lists/server_res_list.bin";

test("a mini-game that caches no downloads stores its file list", async () => {
  const { memoryStore } = await import("#host");
  const asked: string[] = [];
  const request: Host["request"] = async (httpRequest) => {
    asked.push(httpRequest.address);
    return client!.sandbox.request(httpRequest);
  };
  // Both starts share this storage, so the second one can find what the first has stored. A client
  // otherwise starts with a new, empty store.
  const device = { kind: "wechat", app: {}, storage: memoryStore(), request } as const;
  await startFresh({ device, tolerated: [NO_SDK] });
  await client!.screen("LoginView");
  await startFresh({ device, tolerated: [NO_SDK] });
  await client!.screen("LoginView");
  expect(asked.filter((address) => address.includes("/lists/"))).toHaveLength(1);
});

/** The content server holds back some files until the test releases them. */
async function startHolding(isHeld: (path: string) => boolean) {
  const list = strFromU8(unzipSync(readFileSync(join(CONTENT, LIST)))["server_res_list.txt"]!).split("\n");
  // Each line of the list is "path,stored name". An address that ends with a stored name is
  // translated to its path; others, such as that of the list itself, are recorded unchanged.
  const pathOf = (address: string) =>
    list.find((line) => address.endsWith(line.split(",")[1]))?.split(",")[0];
  const asked: string[] = [];
  const held: (() => void)[] = [];
  const request: Host["request"] = async (httpRequest) => {
    const path = pathOf(httpRequest.address) ?? httpRequest.address;
    asked.push(path);
    if (isHeld(path))
      await new Promise<void>((resolve, reject) => {
        held.push(resolve);
        // A held request still ends after its own timeout, like one on a dead connection.
        // Releasing it later then has no effect.
        if (httpRequest.timeout)
          setTimeout(() => reject(new Error("no answer in time")), httpRequest.timeout);
      });
    return client!.sandbox.request(httpRequest);
  };
  const { client: started } = await startFresh({ device: { request } });
  const letGo = () => {
    // `splice(0)` empties the queue, so each request is released once. A matching request that
    // comes later is held until the next call.
    for (const release of held.splice(0)) release();
  };
  return { client: started, asked, letGo };
}

test("the login screen's files are preloaded, and downloaded only once", async () => {
  const { client, asked } = await startHolding(() => false);
  await client.screen("LoginView");
  const parts = asked.filter((path) => /^(uikit_ver|bg)\/login/.test(path));
  // Without this, the check for duplicates would also pass if nothing had been requested.
  expect(parts.length).toBeGreaterThan(2);
  expect(new Set(parts).size).toBe(parts.length);
});

test("a file list whose download stalls is requested again", async () => {
  let stalls = 1;
  // Only list requests count down: the first sees 1 > 0 and is held, the second sees 0 > 0 and
  // passes. Nothing releases the first, so the login screen depends on the timeout and a second
  // request.
  const { client } = await startHolding((path) => path.includes("/lists/") && stalls-- > 0);
  await client.screen("LoginView");
});

test("an incomplete file list is requested again", async () => {
  let isCut = false;
  const request: Host["request"] = async (httpRequest) => {
    const response = await client!.sandbox.request(httpRequest);
    if (isCut || !httpRequest.address.includes("/lists/")) return response;
    isCut = true;
    const [[name, text]] = Object.entries(unzipSync(response.body)) as [[string, Uint8Array]];
    // The archive is packed anew and unpacks without error. Only its text is half as long, so the
    // client has to notice the damage from the content.
    return { ...response, body: zipSync({ [name]: text.subarray(0, text.length / 2) }) };
  };
  const { client: started } = await startFresh({ device: { request } });
  started.expectError("the list is damaged");
  await started.screen("LoginView");
});

test("a player gets into the game although all files in the browser's cache are cut off", async () => {
  const request: Host["request"] = async (httpRequest) => {
    const response = await client!.sandbox.request(httpRequest);
    // Requests that bypass the cache get the whole file, so the client recovers only if it asks
    // again with `ignoresCache`.
    const isCached = /\/(lists|GameAssets)\//.test(httpRequest.address) && !httpRequest.ignoresCache;
    return isCached ? { ...response, body: response.body.slice(0, response.body.length / 2) } : response;
  };
  const { client: started } = await startFresh({ device: { request } });
  started.expectError("load server_res_list.bin error");
  await started.enter();
});

test("while shared files are downloading, notices and alerts already work, and the music waits", async () => {
  const { client, asked, letGo } = await startHolding((path) => path === "parcels/game.bin");
  await client.screen("LoginNoticeView");
  const { AlertUtil } = await import("#core");
  // Makes sure that the shared file is really being held while the alert is tried.
  await client.until(() => asked.includes("parcels/game.bin"));
  AlertUtil.show("请稍候");
  await client.tap((await nextAlert()).name, "okBtn");
  expect(asked).not.toContain("sound/bgm/login.mp3");
  letGo();
  await client.until(() => asked.includes("sound/bgm/login.mp3"));
});

test("the progress screen's number matches its bar, and a game that loads late still has the right server time", async () => {
  const { client, letGo } = await startHolding((path) => path === "parcels/game.bin");
  await tapEnter();
  const { ui } = await client.screen("TransitionView");
  await client.wait(0.4);
  expect(ui.title.text).toContain(`(${Math.floor(ui.pb_speed.value)}%)`);
  // Server time has to keep running on the client while the game's code is held back for these 10
  // seconds.
  await client.wait(10);
  letGo();
  await client.screen("MainUIView");
  const { ServerTimeModel } = await import("#game");
  expect(Math.abs(ServerTimeModel.current.getServerTimeMS() - client.sandbox.game.clock.now())).toBeLessThan(
    100,
  );
});

/** Returns a folder with the content and a patch for the login. */
function patched(entries: Record<string, Uint8Array>) {
  const folder = temporaryFolder();
  const archive = zipSync(entries);
  const digits = md5(archive).slice(0, 8);
  // For a hash that starts with 3fa29c01, the name is "13f/3fa29c01.bin".
  const name = `1${digits.slice(0, 2)}/${digits}.bin`;
  // Copied rather than linked, because the list is overwritten below, and writing through a link
  // would change the real content.
  cpSync(join(CONTENT, "lists"), join(folder, "lists"), { recursive: true });
  mkdirSync(join(folder, "GameAssets"));
  const list = strFromU8(unzipSync(readFileSync(join(CONTENT, LIST)))["server_res_list.txt"]!);
  for (const line of list.split("\n")) {
    const file = join("GameAssets", line.split(",")[1]!);
    mkdirSync(dirname(join(folder, file)), { recursive: true });
    // `symlinkSync` throws if the path exists, which happens when two lines name the same stored
    // file. `force` accepts that there is usually nothing to remove.
    rmSync(join(folder, file), { force: true });
    symlinkSync(join(CONTENT, file), join(folder, file));
  }
  mkdirSync(dirname(join(folder, "GameAssets", name)), { recursive: true });
  writeFileSync(join(folder, "GameAssets", name), archive);
  const text = strToU8(`${list}\nbin_config/loginpackage.bin,${name}`);
  writeFileSync(join(folder, LIST), zipSync({ "server_res_list.txt": text }));
  return folder;
}

const script = `LoginUtil.getStateByAgreement = function () { return 0; };`;
const signed = patchEntries("LoginPackage", script);

// The columns are the patch's entries, whether it takes effect, and the expected error. One added
// space is enough to break the signature. The 20 MB of zeros shrink to a small archive, so the
// limit has to apply to the unpacked size. The last two scripts are packed by `patchEntries` like
// the good one, and fail for what they contain.
test.each<[string, Record<string, Uint8Array>, boolean, string]>([
  ["signed", signed, true, ""],
  ["without a signature", { LoginPackage: signed.LoginPackage! }, false, "signature is wrong"],
  ["changed after signing", { ...signed, LoginPackage: strToU8(`${script} `) }, false, "signature is wrong"],
  ["far too large", { ...signed, LoginPackage: new Uint8Array(20_000_000) }, false, "holds too much"],
  ["with a syntax error", patchEntries("LoginPackage", "if (true) x();"), false, "brace"],
  ["that throws an error", patchEntries("LoginPackage", "missing.call();"), false, "Cannot read"],
])("a patch %s never prevents the login", async (_case, entries, isApplied, complaint) => {
  const { client } = await startFresh({ content: patched(entries) });
  if (complaint) client.expectError(complaint);
  const login = await client.screen("LoginView");
  const notices = await client.screen("LoginNoticeView");
  // The notices would cover the button, and `tap` throws for a covered target.
  notices.closeView();
  await client.wait(0.2);
  await client.tap("LoginView", "enterGame.btn_begin");
  // The patch script removes the dialog in which players accept the agreements.
  expect(login.ui.secrectHint.visible).toBe(!isApplied);
});
