import { expect, test, vi } from "vitest";
import { blankSource, Clock, countRunningComponents, type Node, setImageDecoder, Tween } from "#engine";
import { host, setHost } from "#host";
import { type PackageData, type UIList, type UILoader, UIPackage } from "#uikit";
import { Scheduler } from "../Extends/Scheduler";
import { Dispatcher } from "./Dispatcher";
import { advance, component, startScreens, text } from "./testScreens";
import { View } from "./View";
import { ViewManager } from "./ViewManager";

const gallery: PackageData = {
  id: "gallery_",
  name: "Gallery",
  pages: ["Gallery_0.png"],
  items: {
    GalleryView: component(
      "0001",
      [
        text("title"),
        { type: "loader", name: "picture", xy: [0, 100], size: [300, 300] },
        {
          type: "list",
          name: "rows",
          xy: [0, 500],
          size: [300, 400],
          list: { item: "Row", layout: "column", virtual: true, scroll: { direction: "vertical" } },
        },
      ],
      {
        transitions: [
          {
            name: "shine",
            autoPlay: { times: -1 },
            steps: [{ time: 0, target: "title", action: "alpha", from: 0, to: 1, duration: 1 }],
          },
        ],
      },
    ),
    Row: component("0002", [text("title")], { size: [300, 50] }),
  },
};

class GalleryView extends View {
  declare _args: { closes: 0 | 1 };
  declare ui: { picture: UILoader; rows: UIList };
  override init() {
    this._packName = "Gallery";
    this._compName = "GalleryView";
    // Comes from the arguments, so that the rounds don't all close the screen in the same way.
    this._closeViewType = this._args.closes;
  }
  override _initUI() {
    this.ui.picture.setURL("Bg/hall.png");
    this.ui.rows.setItemRenderer((index: number, item: any) => item.getChild("title").setText(index));
    this.ui.rows.setNumItems(100);
    this.ui.rows.addClickListener(() => {});
  }
  /**
   * Empty, but needed: with a "_" at index 3, the name counts as an event handler for
   * `handlersOf`.
   */
  Bag_Update() {}
}

/**
 * The sum starts at 1 for the node itself, so a node with two leaves gives 3.
 */
const countNodes = (node: Node): number => node.children.reduce((sum, child) => sum + countNodes(child), 1);

test("opening and closing screens 200 times leaks no nodes, listeners, timers or textures", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  const textures: { width: number }[] = [];
  setImageDecoder(async () => {
    textures.push(blankSource(64, 64));
    return textures.at(-1) as ReturnType<typeof blankSource>;
  });
  const files: Record<string, string> = { "uikit_ver/Gallery.bin": JSON.stringify(gallery) };
  setHost({
    ...host,
    // An address that isn't in `files` also succeeds. Its bytes don't matter, as the decoder above
    // ignores them.
    request: async ({ address }) => ({
      status: 200,
      body: new TextEncoder().encode(files[address] ?? "picture"),
    }),
  });
  const stage = startScreens();
  ViewManager.register({ GalleryView });
  const counts = () => ({
    nodes: countNodes(stage.scene),
    components: countRunningComponents(),
    listeners: Dispatcher.listenerCount,
    timers: Scheduler.stack.size,
    tweens: Tween.runningCount,
    textures: textures.filter(({ width }) => width > 1).length, // A freed texture is still listed, with a width of one pixel.
  });
  /** Some calls close the screen before its package or picture is loaded. */
  const openAndClose = async (index: number) => {
    ViewManager.openByName("GalleryView", { closes: index % 3 });
    // Each step lets pending promises and callbacks go on for one turn. Round 7 waits 2 turns and
    // then advances by 0.3; round 0 closes without waiting. The remainders by 3, 4 and 5 repeat
    // together after 60 rounds, so 200 rounds meet every combination at least three times.
    for (let step = 0; step < index % 5; step++) await new Promise((resolve) => setTimeout(resolve));
    advance((index % 4) / 10);
    ViewManager.close<string>("GalleryView");
    ViewManager.close<string>("GalleryView", false, undefined, true);
  };
  const waitUntilAssetsAreFreed = () => {
    for (let time = 0; time < 1300; time += 0.25) Clock.tick(0.25);
  };

  // Uses the longest wait, 4 turns. What stays loaded after the first use must be in the baseline,
  // or it would look like a leak.
  await openAndClose(4);
  waitUntilAssetsAreFreed();
  const before = counts();
  expect(before.textures).toBe(1);
  for (let index = 0; index < 200; index++) await openAndClose(index);
  waitUntilAssetsAreFreed();
  expect(counts()).toEqual(before);
  expect(UIPackage.getByName("Gallery")).not.toBeNull();
});
