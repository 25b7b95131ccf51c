/*
 * Helpers with which tests build small screens from data and step through time. `component` and
 * `text` make the design data, `addPackage` registers it, and `startScreens` puts a `CoreMain` on
 * a new stage. Afterwards `advance` moves the clock on frame by frame.
 */
import { vi } from "vitest";
import { Clock, Stage } from "#engine";
import { type ChildData, type ComponentData, UIPackage, UIRoot } from "#uikit";
import { CoreMain } from "../CoreMain";
import { UiKitUtil } from "../Utils/UiKitUtil";

export const component = (id: string, children: ChildData[], more: Partial<ComponentData> = {}) =>
  ({ type: "component", id, size: [720, 1280], children, ...more }) satisfies ComponentData;

export const text = (name: string, more: Partial<ChildData> = {}): ChildData => ({
  type: "text",
  name,
  xy: [0, 0],
  size: [200, 30],
  ...more,
});

export function addPackage(name: string, items: Record<string, ComponentData>) {
  // The id has exactly eight characters: "Login" becomes "Login___". Names that share their first
  // eight characters get the same id.
  UIPackage.add({ id: name.padEnd(8, "_").slice(0, 8), name, pages: [], items }, []);
}

export function startScreens(width = 720, height = 1280) {
  const stage = new Stage();
  stage.fit(width, height);
  UIRoot.start(stage);
  stage.root.addComponent(CoreMain).initPackage({ RemoteResourceServer: "", uikitPath: "uikit_ver/" });
  return stage;
}

export function advance(seconds: number) {
  // Rounded to whole frames: 0.5 seconds are 15 ticks, 0.01 seconds none.
  for (let frame = 0; frame < Math.round(seconds * 30); frame++) Clock.tick(1 / 30);
}

/** UI packages count as loading until the returned function is called. */
export function holdPackages() {
  const waiting = new Set<(error: Error | null) => void>();
  vi.spyOn(UiKitUtil, "loadPackage").mockImplementation((_path, onLoaded = () => {}) => {
    waiting.add(onLoaded);
    // A cancelled load leaves the set, so the release doesn't call it back.
    return () => void waiting.delete(onLoaded);
  });
  return (error: Error | null = null) => {
    for (const onLoaded of waiting) onLoaded(error);
  };
}
