/*
 * Runs the sound manager against a local content server and compares the voices that are playing,
 * by file and in order, with what should be heard. The tests open and close screens, slow down the
 * server or move its clock, then ask playingSounds, which itself lets a second pass. All of them
 * share the static state of SoundManager, which is cleared after each test except for the switches
 * and volumes, so a test that changes those has to set them back.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Node, published, silentVoices } from "#engine";
import { SoundManager } from "./SoundManager";
import { startContent } from "./testContentServer";

const files = ["home", "battle", "shop", "late", "click", "hum", "gong", "distant", "farther"];
const pathOf = (name: string) => `Sound/${name}.mp3`;

let server: Awaited<ReturnType<typeof startContent>>;
beforeAll(async () => {
  server = await startContent((output) => {
    for (const name of files) output.add(pathOf(name), name);
  });
  SoundManager.UISoundConfig = {
    1: { soundPath: pathOf("home"), volume: 100, loop: 1 },
    2: { soundPath: pathOf("battle"), volume: 50, loop: 1 },
    3: { soundPath: pathOf("shop"), volume: 100, loop: 1 },
    19: { soundPath: pathOf("click"), volume: 80, interval: 200 },
  };
});
afterAll(() => server.close());

beforeEach(() => {
  vi.spyOn(console, "log").mockImplementation(() => {});
});
afterEach(() => {
  SoundManager.stopAll();
  vi.restoreAllMocks();
});

/** First lets a second pass, in which files load unless the server is slow. */
async function playingSounds() {
  await server.advance(1);
  const names = new Map(files.map((name) => [server.nameOf(pathOf(name)), name]));
  // Voices keep the order in which they started, and the tests rely on it. A voice of a file that
  // isn't in the list makes this throw.
  return silentVoices.map(({ name }) => [...names].find(([file]) => name.endsWith(file))![1]);
}

test("the music is that of the front screen", async () => {
  SoundManager.openViewByBgm(1, "HomeView");
  expect(await playingSounds()).toEqual(["home"]);
  SoundManager.openViewByBgm(2, "BattleView");
  SoundManager.openViewByBgm(2, "BattleView");
  expect(await playingSounds()).toEqual(["battle"]);
  SoundManager.openViewByBgm(3, "ShopView");
  // This screen is already covered, so only its entry goes, and the shop music plays on without a
  // restart.
  SoundManager.closeViewByBgm("BattleView");
  expect(await playingSounds()).toEqual(["shop"]);
  SoundManager.closeViewByBgm("ShopView");
  expect(await playingSounds()).toEqual(["home"]);
  SoundManager.closeViewByBgm("HomeView");
  expect(await playingSounds()).toEqual([]);
});

test("music continues when the player comes back to a screen, and starts from the beginning after a restart", async () => {
  SoundManager.openViewByBgm(1, "HomeView");
  await playingSounds();
  server.skip(20);
  SoundManager.openViewByBgm(2, "BattleView");
  // The battle music must have started here. Until then the home music still sounds, and closing
  // the screen would take back that same voice instead of starting a new one at the remembered
  // position.
  await playingSounds();
  SoundManager.closeViewByBgm("BattleView");
  expect(await playingSounds()).toEqual(["home"]);
  expect(silentVoices[0].from).toBeGreaterThan(20);
  // Stopping the music stores its position once more, so the positions are cleared after that, and
  // the new voice starts at 0.
  SoundManager.restartBgMusic();
  await playingSounds();
  expect(silentVoices[0].from).toBe(0);
});

test("the music of a screen can be changed while another screen covers it", async () => {
  SoundManager.openViewByBgm(1, "HomeView");
  SoundManager.openViewByBgm(3, "ShopView");
  SoundManager.changeBgm("HomeView", 2);
  expect(await playingSounds()).toEqual(["shop"]);
  SoundManager.closeViewByBgm("ShopView");
  expect(await playingSounds()).toEqual(["battle"]);
});

test("a screen that was opened twice ends its music when it closes", async () => {
  SoundManager.openViewByBgm(1, "HomeView");
  SoundManager.openViewByBgm(2, "BattleView");
  // Reopening moves the entry to the front instead of adding a second one. Otherwise home would
  // still be in the list after both screens are closed, and its music would play.
  SoundManager.openViewByBgm(1, "HomeView");
  SoundManager.closeViewByBgm("HomeView");
  SoundManager.closeViewByBgm("BattleView");
  expect(await playingSounds()).toEqual([]);
});

test("music that was replaced or stopped before its file has loaded is never played", async () => {
  server.setFaults({ slow: 2000 }, 2000);
  SoundManager.playBgMusic(pathOf("late"), 100);
  SoundManager.playBgMusic(pathOf("home"), 100);
  // It loops because a short sound would be dropped for being late anyway, which would hide
  // whether stopping it had worked.
  const hum = SoundManager.playSound(pathOf("hum"), 100, true);
  SoundManager.stopSound(hum);
  await server.advance(3);
  expect(await playingSounds()).toEqual(["home"]);
});

test("music continues until the next file is loaded, but stops at once if music is stopped", async () => {
  SoundManager.playBgMusic(pathOf("home"), 100);
  expect(await playingSounds()).toEqual(["home"]);
  server.setFaults({ slow: 3000 }, 3000);
  SoundManager.playBgMusic(pathOf("distant"), 100);
  // The home voice is kept as the previous music and ends only when the new one starts.
  expect(await playingSounds()).toEqual(["home"]);
  await server.advance(3);
  expect(await playingSounds()).toEqual(["distant"]);
  server.setFaults({ slow: 3000 }, 3000);
  SoundManager.playBgMusic(pathOf("farther"), 100);
  // Two playbacks have to end here: the one still heard, and the one waiting for its file.
  SoundManager.stopBgMusic();
  await server.advance(3);
  expect(await playingSounds()).toEqual([]);
});

test.each([
  ["turned on", (isOn: boolean) => SoundManager.setOpenBgMusic(isOn)],
  ["turned up", (isOn: boolean) => SoundManager.setBgMusicVolume(isOn ? 100 : 0)],
])("when music is %s again, that of the front screen plays", async (_way, turn) => {
  turn(false);
  SoundManager.openViewByBgm(1, "HomeView");
  SoundManager.openViewByBgm(2, "BattleView");
  expect(await playingSounds()).toEqual([]);
  turn(true);
  // The second call must not start another voice, as the music already has its playback.
  turn(true);
  expect(await playingSounds()).toEqual(["battle"]);
});

// The file takes longer than the 0.6 seconds a short sound may be late, but stays loaded for the
// second attempt. No other test may use this file earlier, or it would be there at once.
test("a short sound whose file loads late is only played the next time", async () => {
  server.setFaults({ slow: 2000 }, 2000);
  SoundManager.playSound(pathOf("gong"), 100);
  await server.advance(3);
  expect(await playingSounds()).toEqual([]);
  SoundManager.playSound(pathOf("gong"), 100);
  expect(await playingSounds()).toEqual(["gong"]);
});

test("the player's volumes for music and sounds are applied separately", async () => {
  SoundManager.setSoundVolume(50);
  SoundManager.openViewByBgm(2, "BattleView");
  SoundManager.playSound(pathOf("click"), 80);
  expect(await playingSounds()).toEqual(["battle", "click"]);
  // The volume in the table times that of the player, divided by 10000: 50 * 100 gives 0.5 for the
  // music, 80 * 50 gives 0.4 for the click.
  expect(silentVoices.map(({ volume }) => volume)).toEqual([0.5, 0.4]);
  SoundManager.setBgMusicVolume(20);
  SoundManager.setSoundVolume(100);
  expect(silentVoices.map(({ volume }) => volume)).toEqual([0.1, 0.8]);
  SoundManager.setBgMusicVolume(100);
});

test("a sound from the table isn't repeated within its interval, nor played for an invisible node", async () => {
  const play = (node?: Node) => SoundManager.playUISound(19, node);
  const hidden = new Node();
  hidden.active = false;
  // Comes first to show that a hidden node doesn't use up the interval: the next call still plays.
  // The one after it is blocked, and 250 milliseconds later the 200 have passed.
  play(hidden);
  play();
  play();
  server.skip(0.25);
  play();
  expect(await playingSounds()).toEqual(["click", "click"]);
  // Goes through a copy, since voices leave the list when they finish.
  for (const voice of [...silentVoices]) voice.finish();
  expect(await playingSounds()).toEqual([]);
});

test("a sound that several list rows start at the same time is played once", async () => {
  const playClick = () => published("UISounds")?.play(pathOf("click"));
  for (let row = 0; row < 3; row++) playClick();
  expect(await playingSounds()).toEqual(["click"]);
  // Over a second has passed since the first click, far more than the 60 milliseconds within which
  // a file isn't repeated.
  playClick();
  expect(await playingSounds()).toEqual(["click", "click"]);
});

test("turning off sounds stops them, and blocks new ones, but not the music", async () => {
  SoundManager.openViewByBgm(1, "HomeView");
  SoundManager.playSound(pathOf("hum"), 100, true);
  expect(await playingSounds()).toEqual(["home", "hum"]);
  SoundManager.setOpenSound(false);
  SoundManager.playSound(pathOf("click"), 100);
  expect(await playingSounds()).toEqual(["home"]);
  SoundManager.setOpenSound(true);
  SoundManager.playSound(pathOf("click"), 100);
  expect(await playingSounds()).toEqual(["home", "click"]);
});

test("if there are too many sounds the oldest ones are stopped, but not looping ones", async () => {
  SoundManager.playSound(pathOf("hum"), 100, true);
  SoundManager.playSound(pathOf("late"), 100);
  // Direct calls have no interval, so all 50 clicks are accepted. The first 22 fill the 24 places
  // beside "hum" and "late"; the 23rd passes over the looping "hum" and stops "late", and each
  // later one stops the oldest click.
  for (let count = 0; count < 50; count++) SoundManager.playSound(pathOf("click"), 100);
  const playing = await playingSounds();
  expect([playing[0], playing.includes("late"), playing.length]).toEqual(["hum", false, 24]);
});
