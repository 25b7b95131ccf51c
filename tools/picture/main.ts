/*
 * Command that photographs screens of the client and writes PNG files. It reads the arguments,
 * opens one screenshot page and shares it among all pictures, then closes it whatever happens.
 * Names lead to examples, each example to one or more shots, and each shot to a file and a tile;
 * the tiles end up on contact sheets. Problems with single screens are printed and set the exit
 * code, while the remaining pictures are still taken.
 */
import { existsSync, mkdirSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { parseArgs } from "node:util";
import { PICTURES_DIR } from "../../sandbox/buildFolders";
import { CommandError, checkProjectFolder, endCommand } from "../commandErrors";
import { didYouMean } from "../content/Mistake";
import { contactSheet, type Tile } from "./contactSheet";
import { featureOf } from "./featureOfScreen";
import { openScreenshotPage } from "./openScreenshotPage";
import type { Screenshot, ScreenshotRequest } from "./pageProtocol";

const USAGE = `npm run picture -- BagView [BagView:empty …]   pictures of screens, opened as in their examples
npm run picture -- --all [Feature …]           all screens with all their tabs, and contact sheets
  --player everything     another ready-made player than the example's
  --state file.json       the last player in a sandbox's state file, such as build/state.json
  --args '{"page":1}'     other arguments than the example's
  --tap list.0.btn_get    element to tap first; can be repeated; OtherView:path for another screen
  --slow 800              milliseconds that each reply of the game server takes
  --wait 3                seconds to wait before the picture
  --strip 8 --every 0.1   8 pictures on one sheet, 0.1 seconds apart
  --area 0,200,720,500    a part of the screen: left, top, width, height
  --zoom 2                pixels per unit
  --size 720x1560         screen size
  --out file.png`;

/**
 * Has to stand above the top-level calls, as `USAGE` does: they reach it while the module is still
 * being evaluated, when a constant further down couldn't be read yet.
 */
const TILES_PER_SHEET = 8;

const { positionals, values } = readArguments();
if (!values.all && positionals.length === 0) exitWithUsage();

/**
 * "720x1280" becomes 720 and 1280.
 */
const [width, height] = values.size.split("x").map(Number);
const screenshotPage = await open().catch(endCommand);
try {
  if (values.all) await photographFeatures(positionals);
  else await photographScreens(positionals);
} finally {
  // Also after an error, because the page holds a browser, a sandbox and perhaps a temporary copy
  // of the state file.
  await screenshotPage.close();
}

async function open() {
  checkProjectFolder();
  // Checked before the browser and the sandbox are started.
  if (values.state && !existsSync(values.state)) throw new CommandError(`There is no file ${values.state}.`);
  return openScreenshotPage(width, height, Number(values.zoom), {
    state: values.state,
    slow: Number(values.slow),
  });
}

function readArguments() {
  try {
    // Throws on unknown options and missing values, which the `catch` turns into the usage text.
    // Numbers arrive as strings and are converted where they are used.
    return parseArgs({
      allowPositionals: true,
      options: {
        all: { type: "boolean", default: false },
        player: { type: "string" },
        state: { type: "string" },
        args: { type: "string" },
        tap: { type: "string", multiple: true, default: [] },
        slow: { type: "string", default: "0" },
        wait: { type: "string", default: "0" },
        strip: { type: "string" },
        every: { type: "string", default: "0.2" },
        area: { type: "string" },
        zoom: { type: "string", default: "1" },
        size: { type: "string", default: "720x1280" },
        out: { type: "string" },
      },
    });
  } catch (error) {
    return exitWithUsage(`${(error as Error).message}\n\n`);
  }
}

function exitWithUsage(mistake = ""): never {
  console.error(mistake + USAGE);
  process.exit(2);
}

async function photographFeatures(wanted: string[]) {
  // The set keeps the order in which the features first appear among the examples.
  const features = [...new Set(screenshotPage.examples.map(featureOf))];
  for (const feature of wanted.length > 0 ? wanted : features) {
    // `fail` returns, so the loop goes on: no example matches such a feature, and without tiles no
    // sheet is written.
    if (!features.includes(feature)) fail(`${feature} has no screens; these have: ${features.join(" ")}`);
    const tiles: Tile[] = [];
    for (const { name } of screenshotPage.examples.filter((example) => featureOf(example) === feature))
      tiles.push(...(await photograph(name, true)));
    await saveSheets(feature, tiles);
  }
}

async function photographScreens(names: string[]) {
  const tiles: Tile[] = [];
  for (const name of names) {
    const examples = screenshotPage.examples.filter(
      (example) => example.name === name || example.screen === name,
    );
    // An example with exactly this name wins over the others of the same screen. If there are just
    // "BagView:empty" and "BagView:full", "BagView" takes both.
    const own = examples.filter((example) => example.name === name);
    for (const example of own.length > 0 ? own : examples)
      tiles.push(...(await photograph(example.name, false)));
    if (examples.length === 0) tiles.push(...(await photographPage(name)));
  }
  if (tiles.length > 1) await saveSheets("chosen", tiles);
}

/** For a page in a tab of a window. */
async function photographPage(page: string) {
  const { examples, pages } = screenshotPage;
  if (!pages.includes(page)) {
    const screens = [...examples.map(({ screen }) => screen), ...pages];
    fail(`there is no screen ${page}${didYouMean(page, screens)}`);
    return [];
  }
  // 1 for windows of the page's own feature, otherwise 0, so that the sort tries those first.
  // Windows of equal rank keep their order.
  const isNear = (example: { screen: string }) => Number(featureOf(example) === featureOf({ screen: page }));
  for (const { name } of examples
    .filter((example) => example.hasTabs)
    .sort((a, b) => isNear(b) - isNear(a))) {
    const tiles = await photograph(name, true, page);
    // An empty result means that this window has no such tab, and the next one is tried.
    if (tiles.length > 0) return tiles;
  }
  fail(`no tab leads to ${page}`);
  return [];
}

async function photograph(name: string, withTabs: boolean, onlyPage?: string) {
  const { shots, errors } = await screenshotPage.shoot(requestFor(name, withTabs));
  // The page is found by photographing all tabs of the window and dropping the other shots.
  const wanted = onlyPage ? shots.filter(({ page }) => page === onlyPage) : shots;
  const tiles: Tile[] = [];
  for (const shot of wanted) {
    const caption = onlyPage ?? shot.name;
    const png = await pictureOf(shot);
    const isStrip = shot.frames.length > 1;
    // The colon of a name such as "BagView:empty" is replaced to give "BagView-empty.png". With
    // `--all`, single pictures are saved without printing their paths, because the sheets' paths
    // are printed.
    save(values.out ?? join(PICTURES_DIR, `${caption.replace(":", "-")}.png`), png, !values.all || isStrip);
    tiles.push({
      caption,
      png: bytesOf(shot.frames[shot.frames.length >> 1]),
      isFaulty: errors.length > 0,
    });
  }
  // While windows are searched for a page, errors from those that don't contain it aren't
  // reported.
  if (wanted.length > 0) for (const error of errors) fail(`${name}: ${error}`);
  return tiles;
}

/**
 * Options that weren't given are left out instead of being passed as undefined: the page spreads
 * the request over the example, and an undefined value would erase the example's own.
 */
function requestFor(name: string, withTabs: boolean): ScreenshotRequest {
  const { player, args, tap, wait, strip, every, area } = values;
  return {
    name,
    withTabs,
    taps: tap,
    wait: Number(wait),
    ...(player && { player: player as ScreenshotRequest["player"] }),
    ...(args && { args: JSON.parse(args) }),
    ...(strip && { strip: { frames: Number(strip), every: Number(every) } }),
    ...(area && { area: area.split(",").map(Number) as ScreenshotRequest["area"] }),
  };
}

function pictureOf({ frames, every }: Screenshot) {
  if (frames.length === 1) return bytesOf(frames[0]);
  // With 0.1 seconds between frames, the fourth one gets the caption "0.30 s".
  return contactSheet(
    frames.map((frame, at) => ({ caption: `${(at * every).toFixed(2)} s`, png: bytesOf(frame) })),
  );
}

function bytesOf(address: string) {
  // The Base64 data of a data URL begins after its first comma.
  return Buffer.from(address.slice(address.indexOf(",") + 1), "base64");
}

async function saveSheets(name: string, tiles: Tile[]) {
  for (let first = 0; first < tiles.length; first += TILES_PER_SHEET) {
    // The first sheet has no number: 20 tiles of "Bag" give Bag.sheet.png, Bag.sheet2.png and
    // Bag.sheet3.png, the last with 4 tiles.
    const file = `${name}.sheet${first > 0 ? first / TILES_PER_SHEET + 1 : ""}.png`;
    save(join(PICTURES_DIR, file), await contactSheet(tiles.slice(first, first + TILES_PER_SHEET)), true);
  }
}

function save(file: string, png: Buffer, isLogged: boolean) {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, png);
  if (isLogged) console.log(file);
}

function fail(message: string) {
  console.error(`✗ ${message}`);
  // Unlike `process.exit`, this lets the remaining pictures be taken and the page be closed.
  process.exitCode = 1;
}
