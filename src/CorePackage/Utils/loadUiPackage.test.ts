/*
 * Runs the whole path of a UI package, from request to created object, against a fake host. The
 * host answers each `.bin` address with the `bag` description and other addresses with dummy
 * bytes, which the fake image decoder turns into blank textures. `requested` and `textures` record
 * what happened, and the hooks reset both lists, the package and the host between tests.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { blankSource, setImageDecoder } from "#engine";
import { host, setHost } from "#host";
import { UIPackage } from "#uikit";
import { component, text } from "../FMVC/testScreens";
import { addTranslations } from "./designTranslations";
import { UiKitUtil } from "./UiKitUtil";

const PATH = "uikit_ver/Bag";
const bag = {
  id: "bagbagba",
  name: "Bag",
  pages: ["Bag_0.png", "Bag_1.png"],
  items: {
    BagView: component("0001", [
      text("title", { text: { size: 20, color: "#000000", text: "背包 & 行囊" } }),
    ]),
  },
};

const realHost = host;
let requested: string[];
/**
 * Holds each decoded texture, so that a test can still look at it after the package is gone.
 */
let textures: { width: number }[];

beforeEach(() => {
  requested = [];
  textures = [];
  vi.spyOn(console, "log").mockImplementation(() => {});
  setImageDecoder(async () => {
    const texture = blankSource(64, 64);
    textures.push(texture);
    return texture;
  });
  setHost({
    ...realHost,
    async request({ address }) {
      requested.push(address);
      const text = address.endsWith(".bin") ? JSON.stringify(bag) : "picture";
      return { status: 200, body: new TextEncoder().encode(text) };
    },
  });
});
afterEach(() => {
  // Removing a package that a test has already removed must do no harm, as the first test does so
  // itself.
  UiKitUtil.removePackage(PATH);
  setHost(realHost);
  vi.restoreAllMocks();
});

const load = () => new Promise<Error | null>((resolve) => UiKitUtil.loadPackage(PATH, resolve));
/**
 * A freed texture is recognised by its width of 1; blank ones start at 64.
 */
const areFreed = () => textures.map(({ width }) => width === 1);

test("a package is loaded once for all callers, and its pictures are freed with it", async () => {
  expect(await Promise.all([load(), load()])).toEqual([null, null]);
  expect(await load()).toBeNull();
  // Three calls lead to three requests in total: the description first, because it names the two
  // pictures.
  expect(requested).toEqual([`${PATH}.bin`, "uikit_ver/Bag_0.png", "uikit_ver/Bag_1.png"]);
  expect(UiKitUtil.createObjectFromURL("Bag", "BagView")?.resourceURL).toBe("ui://bagbagba0001");
  expect(UiKitUtil.createObjectFromURL("ui://Bag/BagView")?.resourceURL).toBe("ui://bagbagba0001");
  UiKitUtil.removePackage(PATH);
  expect([UiKitUtil.hasPackage("Bag"), areFreed()]).toEqual([false, [true, true]]);
});

test("a package that nobody waits for any more isn't kept, and can be requested again", async () => {
  UiKitUtil.loadPackage(PATH)();
  // Gives the cancelled load time to request pictures, which would then show up in `requested`.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect([UIPackage.getByName("Bag"), requested]).toEqual([null, [`${PATH}.bin`]]);
  expect(await load()).toBeNull();
  // Both textures of the second load must still be in use.
  expect(areFreed().filter((isFreed) => !isFreed)).toHaveLength(2);
});

test("the texts of UI designs are translated to the player's language", async () => {
  // The entry is escaped as XML, but the design holds a plain "&", so this also covers the
  // unescaping.
  addTranslations(`<resources>
    <string name="背包 &amp; 行囊">Bag &amp; pack</string>
  </resources>`);
  await load();
  expect(UiKitUtil.createObjectFromURL("Bag", "BagView")!.getChild("title").text).toBe("Bag & pack");
});
