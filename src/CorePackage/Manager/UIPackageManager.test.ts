import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { UIPackage } from "#uikit";
import { ViewManager } from "../FMVC/ViewManager";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { startContent } from "./testContent";
import { UIPackageManager } from "./UIPackageManager";

let server: Awaited<ReturnType<typeof startContent>>;
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  for (const method of ["log", "error"] as const) vi.spyOn(console, method).mockImplementation(() => {});
  server = await startContent((output) => {
    for (const name of ["UIPublic", "MainUI", "Bag"]) {
      const data = { id: name.padEnd(8, "_"), name, pages: [`${name}_0.png`], items: {} };
      output.add(`uikit_ver/${name}.bin`, JSON.stringify(data));
      output.add(`uikit_ver/${name}_0.png`, name);
    }
  });
});
afterEach(async () => {
  await server.close();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Lets the device's clock go along with the client's. */
function skip(seconds: number) {
  vi.setSystemTime(Date.now() + seconds * 1000);
  server.skip(seconds);
}

test("base packages come however long the server is gone, and others leave when no screen has used them for a while", async () => {
  server.setFaults({ gone: true }, 100_000);
  const onLoaded = vi.fn();
  UIPackageManager.initPackage(onLoaded);
  await server.pass(200, () => onLoaded.mock.calls.length > 0);
  expect(onLoaded).toHaveBeenCalledOnce();
  const loaded = () => UIPackage.all.map(({ name }) => name).sort();
  expect(loaded()).toEqual(["MainUI", "UIPublic"]);

  const bag = UiKitUtil.packagePath("Bag");
  const open = async () => {
    ViewManager.addCount(bag);
    UiKitUtil.loadPackage(bag, () => UIPackageManager.addPackage(bag));
    await server.pass(5);
  };
  await open();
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
