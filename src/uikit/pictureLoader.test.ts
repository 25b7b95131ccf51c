/*
 * Checks how a loader places a picture in its area, what it shows when loading fails, and that a
 * failed request for a component can be repeated. The placement cases all use one blank picture of
 * 200 by 50 in a loader of 100 by 100. The other cases replace the loading function or register a
 * package late, so no real files are needed.
 */
import { Texture } from "pixi.js";
import { expect, onTestFinished, test, vi } from "vitest";
import { blankSource } from "#engine";
import { type ChildData, pictureSource, UILoader, UIPackage } from "./index";

const wide = new Texture({ source: blankSource(200, 50) });

function placed(design: ChildData["loader"]) {
  const loader = new UILoader();
  loader.setup({ type: "loader", name: "icon", xy: [0, 0], size: [100, 100], loader: design });
  loader.setTexture(wide);
  const { x, y, width, height } = loader.node.children[0]!;
  // The node's y has the opposite sign to the boxes in the table, hence the minus.
  return [x, -y, width, height];
}

test.each<[string, ChildData["loader"], number[]]>([
  ["keeps its size", {}, [0, 0, 200, 50]],
  ["is scaled to fit", { fill: "scale" }, [0, 0, 100, 25]],
  ["is scaled to fit, and centred", { fill: "scale", align: "center", valign: "middle" }, [0, 37.5, 100, 25]],
  ["fills the loader, even if that distorts it", { fill: "scaleFree" }, [0, 0, 100, 100]],
  [
    "gets the loader's height, and may be wider than it",
    { fill: "matchHeight", align: "right" },
    [-300, 0, 400, 100],
  ],
  [
    "gets the loader's height, unless that would enlarge it",
    { fill: "matchHeight", shrinkOnly: true },
    [0, 0, 200, 50],
  ],
  ["gives the loader its own size", { autoSize: true, align: "right" }, [0, 0, 200, 50]],
])("a picture in a loader %s", (_case, design, box) => expect(placed(design)).toEqual(box));

test("the fallback picture is shown if a picture can't be loaded, until another one is requested", () => {
  const load = vi.spyOn(pictureSource, "load");
  vi.spyOn(console, "error").mockImplementation(() => {});
  onTestFinished(() => void vi.restoreAllMocks());
  // `done` is called before `load` returns, so `loader.url` can be read straight after it is set.
  load.mockImplementation((path, _belong, done) => done(path === "lost.jpg" ? null : wide, true));
  const loader = new UILoader();
  loader.fallbackUrl = "plain.png";
  const shown = ["own.jpg", "lost.jpg", "lost.jpg", "own.jpg"].map((path) => {
    loader.url = path;
    return loader.url;
  });
  expect(shown).toEqual(["own.jpg", "plain.png", "plain.png", "own.jpg"]);
  // Now the fallback can't be loaded either, so the request has to end without a picture.
  loader.fallbackUrl = "lost.jpg";
  loader.url = "lost.jpg";
  expect(loader.url).toBe("");
});

test("a component requested before its package is loaded can be requested again", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  onTestFinished(() => void vi.restoreAllMocks());
  const loader = new UILoader();
  loader.url = "ui://latepackseal";
  const Seal = { id: "seal", type: "component", size: [10, 10], children: [] } as never;
  UIPackage.add({ id: "latepack", name: "Late", pages: [], items: { Seal } }, []);
  loader.url = "ui://latepackseal";
  expect(loader.component).not.toBeNull();
});
