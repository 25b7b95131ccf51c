/*
 * Loads UI packages from a test content server and checks when they are removed again. The tests
 * play the part of screens: they raise and lower the use counts in `ViewManager`, then let time
 * pass or call the cleanup. `UIPackage.all` and the server's request list show the result.
 * Packages outlive a test, so each test removes what it loaded beyond the base packages.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { blankSource, setImageDecoder } from "#engine";
import { UIPackage } from "#uikit";
import { ViewManager } from "../FMVC/ViewManager";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { startContent } from "./testContentServer";
import { UIPackageManager } from "./UIPackageManager";

let server: Awaited<ReturnType<typeof startContent>>;
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  for (const method of ["log", "error"] as const) vi.spyOn(console, method).mockImplementation(() => {});
  server = await startContent((output) => {
    for (const name of ["UIPublic", "MainUI", "Bag", "Mail"]) {
      const data = { id: name.padEnd(8, "_"), name, pages: [`${name}_0.png`], items: {} };
      output.add(`uikit_ver/${name}.bin`, JSON.stringify(data));
      output.add(`uikit_ver/${name}_0.png`, name);
    }
    const shop = { id: "shopshop", name: "Shop", pages: ["Shop_0.png"], laterPages: [[64, 32]], items: {} };
    output.add("uikit_ver/Shop.bin", JSON.stringify(shop));
    output.add("uikit_ver/Shop_0.png", "later");
  });
});
afterEach(async () => {
  await server.close();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function skip(seconds: number) {
  vi.setSystemTime(Date.now() + seconds * 1000);
  server.skip(seconds);
}

test("base packages are loaded however long the server is unreachable, and others are removed after a while without use", async () => {
  server.setFaults({ gone: true }, 100_000);
  const onLoaded = vi.fn();
  UIPackageManager.initPackage(onLoaded);
  await server.advance(200, () => onLoaded.mock.calls.length > 0);
  expect(onLoaded).toHaveBeenCalledOnce();
  const loaded = () => UIPackage.all.map(({ name }) => name).sort();
  // `BASE` names six packages, but the server offers only these two of them. `loadPermanently`
  // counts a package without a known file as done, so the other four don't hold up `onLoaded`.
  expect(loaded()).toEqual(["MainUI", "UIPublic"]);

  const bag = UiKitUtil.packagePath("Bag");
  const open = async () => {
    ViewManager.addCount(bag);
    UiKitUtil.loadPackage(bag, () => UIPackageManager.addPackage(bag));
    await server.advance(5);
  };
  await open();
  // Time in use doesn't count: idling starts at `subCount`. After 170 seconds Bag is within the
  // `idleTime` of 180; 40 more make 210, which also leaves room for the check that runs every 20
  // seconds.
  skip(1000);
  ViewManager.subCount(bag);
  skip(170);
  expect(loaded()).toContain("Bag");
  skip(40);
  expect(loaded()).toEqual(["MainUI", "UIPublic"]);

  await open();
  UIPackageManager.freeMemory();
  expect(loaded()).toContain("Bag");
  ViewManager.subCount(bag);
  UIPackageManager.freeMemory();
  expect(loaded()).toEqual(["MainUI", "UIPublic"]);
});

test("if the unused packages take much memory, the one that was used last is kept", async () => {
  // One such page has 30 million pixels, which alone exceeds the limit for unused packages.
  setImageDecoder(async () => blankSource(6000, 5000));
  const paths = ["Mail", "Bag"].map((name) => UiKitUtil.packagePath(name));
  for (const path of paths) {
    ViewManager.addCount(path);
    UiKitUtil.loadPackage(path, () => UIPackageManager.addPackage(path));
    await server.advance(5);
  }
  // Bag closes first and Mail a second later. The cleanup goes from the latest to the earliest, so
  // Mail is judged while the sum is still 0 and stays, and Bag then finds the limit exceeded.
  for (const path of paths.toReversed()) {
    vi.setSystemTime(Date.now() + 1000);
    ViewManager.subCount(path);
  }
  UIPackageManager.clearUnusedAssets();
  expect(["Mail", "Bag"].map((name) => UiKitUtil.hasPackage(name))).toEqual([true, false]);
  UIPackageManager.clearUnusedAssets(true);
});

test("a package can be used before its lazy atlas pages are loaded, callers that need these wait for a limited time, and failed pages are loaded the next time", async () => {
  const shop = UiKitUtil.packagePath("Shop");
  UiKitUtil.loadPackage(shop);
  await server.advance(5);
  const [page] = UIPackage.getByName("Shop")!.pages;
  const tries = () => server.requestedPaths.filter((path) => path === "uikit_ver/shop_0.png").length;
  expect([page.width, page.height, tries()]).toEqual([64, 32, 0]);

  const complete = async (seconds: number) => {
    const onDone = vi.fn();
    UiKitUtil.loadLazyPages(onDone);
    await server.advance(seconds, () => onDone.mock.calls.length > 0);
    expect(onDone).toHaveBeenCalledOnce();
  };
  server.setFaults({ gone: true });
  await complete(15);
  // Lets the failing attempts run out, so that `lost` is a final number. Of the two rounds that
  // follow, the first requests the page once and the second finds it loaded.
  await server.advance(200);
  const lost = tries();
  server.setFaults({ gone: false });
  for (let round = 0; round < 2; round++) await complete(5);
  expect(tries()).toBe(lost + 1);
  UiKitUtil.removePackage(shop);
});
