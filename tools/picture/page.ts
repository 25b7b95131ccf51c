/*
 * Starts the client on the page's canvas with its own randomness, speaker, storage and sockets,
 * and publishes a promise of the functions that list, photograph and measure screens. An order
 * becomes a stop, the tour leads the client there, and the canvas is read right after each
 * drawing. All orders share one client and one list of complaints, so they have to run one after
 * another, or their screens and complaints would mix.
 */
import { useSpeaker } from "#engine";
import { MutiWindow, ViewGroup } from "#game";
import { host, memoryStore, useHost } from "#host";
import { random } from "../../sandbox/art/chance";
import { silentSpeaker } from "../../src/engine/audio/silentSpeaker";
import { stage } from "../../src/main/stage";
import { startClient } from "../../src/main/start";
import { Complaints } from "../../tests/visitor/Complaints";
import { DeviceTime } from "../../tests/visitor/DeviceTime";
import { rawTexts, squashedPaintings } from "../../tests/visitor/sight";
import { allStops, pageOf, type Stop, Tour } from "../../tests/visitor/Tour";
import { OPENING, Visitor } from "../../tests/visitor/Visitor";
import { FarServers } from "./FarServers";
import { markFrames } from "./markFrames";
import type { Order, Shot, Studio } from "./orders";
import { ScreenMeter } from "./ScreenMeter";

// Runs in the browser: the client with a visitor in it. Frames pass by hand, and only those of a picture are drawn.

/** Notes them and plays on: a picture of what went wrong is worth having. */
class PatientComplaints extends Complaints {
  override check() {}
}

const canvas = document.querySelector("canvas")!;
const servers = new FarServers();
/**
 * `played` must exist as a global by now, even if it is undefined: `?.` guards against a missing
 * value, not against an undeclared name.
 */
const time = new DeviceTime(played?.date);
const complaints = new PatientComplaints();
const client = new Visitor(servers, time, complaints);
const tour = new Tour(client, played?.account);

async function start(): Promise<Studio> {
  document.getElementById("dots")?.remove();
  await stage.attach(canvas);
  time.begin();
  complaints.begin();
  Math.random = random(1);
  useSpeaker(silentSpeaker);
  // Kept before the replacement, because the new function would otherwise call itself.
  const decode = createImageBitmap;
  globalThis.createImageBitmap = (...parts: unknown[]) =>
    servers.track(Reflect.apply(decode, globalThis, parts));
  const { request, giveWay } = host;
  useHost({
    ...host,
    hoursFromUtc: undefined,
    storage: memoryStore(),
    restart() {},
    openSocket: servers.openSocket,
    // Calls the function taken from the old host, and lets `servers` know of the pending promise.
    request: (ask) => servers.track(request(ask)),
    giveWay: giveWay && (() => servers.track(giveWay())),
  });
  startClient();
  const meter = new ScreenMeter(canvas, client, tour, time);
  return {
    list,
    shoot,
    measure,
    approach: (name) => meter.approach(stopNamed(name)),
    openMarked: () => meter.openMarked(),
    reopen: (rounds) => meter.reopen(rounds),
  };
}

const list: Studio["list"] = () =>
  allStops().map(({ name, screen, file }) => {
    // An unknown class gives undefined, which is no instance of anything, so the result is false.
    return { name, screen, file, hasTabs: ViewGroup.getClass(screen)?.prototype instanceof MutiWindow };
  });

async function shoot(order: Order) {
  const stop = asOrdered(order);
  const shots: Shot[] = [];
  const take = async (name: string, page?: string) => {
    shots.push({ name, page, ...(await film(stop)) });
    for (const text of rawTexts()) console.error(`a player reads "${text}" in ${name}`);
    for (const painting of squashedPaintings()) console.error(`${painting} is squashed in ${name}`);
  };
  try {
    await tour.approach(stop);
    // Texts are painted where they are seen, and a strip also shows what the screen covers.
    if (stop.example.strip) stage.draw();
    const view = await tour.open(stop);
    await take(stop.name, pageOf(view));
    if (order.withTabs && stop.name === stop.screen)
      for await (const page of tour.turnTabs(view)) await take(page, page);
  } catch (error) {
    console.error(error);
    // The picture shows the state in which the visit broke off. The complaints are still collected
    // below.
    await take(stop.name);
  }
  const lines = complaints
    .take()
    .map(({ message, cause }) => (cause instanceof Error ? `${message}\n${placeOf(cause)}` : message));
  complaints.settle();
  // The set drops repeated complaints and keeps the first of each.
  return { shots, complaints: [...new Set(lines)] };
}

async function measure(name: string, seconds: number) {
  await tour.visit(stopNamed(name));
  // The frames of the visit itself aren't counted, because marking starts after it.
  return markFrames(canvas, () => client.pass(seconds));
}

/**
 * Keeps the first four calls of the stack, without the message and without the script addresses in
 * parentheses.
 */
const placeOf = ({ stack = "" }: Error) =>
  stack
    .split("\n")
    .filter((line) => /^\s+at /.test(line))
    .slice(0, 4)
    .join("\n")
    .replace(/ \(http.*/g, "");

/**
 * A name without an example is taken for a screen and opened with an empty example.
 */
const stopNamed = (name: string): Stop =>
  allStops().find((one) => one.name === name) ?? { name, screen: name, example: {} };

function asOrdered({ name, taps, wait, withTabs: _, ...wishes }: Order): Stop {
  const stop = stopNamed(name);
  const example = { ...stop.example, ...wishes };
  // Without taps and waiting, the example's own `after` stays in place.
  if (taps.length === 0 && wait === 0) return { ...stop, example };
  const after = async () => {
    await stop.example.after?.(client);
    for (const [index, tap] of taps.entries()) {
      if (index > 0) await client.pass(OPENING);
      // Reversing puts the path first: "OtherView:path" gives both parts, while "list.0.btn_get"
      // leaves `screen` at its default.
      const [path = "", screen = stop.screen] = tap.split(":").reverse();
      await client.tap(screen, path);
    }
    await client.pass(wait);
  };
  return { ...stop, example: { ...example, after } };
}

/**
 * The first picture is taken at once, so 8 frames at 0.1 seconds cover 0.7 seconds.
 */
async function film({ example: { strip = { frames: 1, every: 0 }, area } }: Stop) {
  const frames = [photograph(area)];
  while (frames.length < strip.frames) {
    await client.pass(strip.every);
    frames.push(photograph(area));
  }
  return { frames, every: strip.every };
}

function photograph(area?: number[]) {
  // Has to happen in the same task as the reading, because a WebGL canvas may lose its pixels once
  // it has been shown.
  stage.draw();
  if (!area) return canvas.toDataURL();
  // From stage units to canvas pixels: at scale 2, the area 0,200,720,500 becomes 0,400,1440,1000.
  const [left, top, width, height] = area.map((units) => units * stage.scale);
  const cut = Object.assign(document.createElement("canvas"), { width, height });
  cut.getContext("2d", { willReadFrequently: true })?.drawImage(canvas, -left, -top);
  return cut.toDataURL();
}

addEventListener("error", ({ error }) => console.error(error));
addEventListener("unhandledrejection", ({ reason }) => console.error(reason));
// Set at once, before the start has finished; whoever awaits it also waits for the client.
globalThis.studio = start();
