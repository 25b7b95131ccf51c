/*
 * Starts the stage, loads the content and then shows what the URL's hash names. load() fills
 * `paths` and the packages, builds the list of links and calls show() for the first time; after
 * that, each change of the hash calls it. show() disposes the previous object and its controls
 * before it creates the next, so `shown` holds at most one. Effects are tried first, then package
 * components.
 */
import { AssetUtil, ExtendManager } from "#core";
import { Stage } from "#engine";
import {
  createItem,
  DomTextEditor,
  editing,
  type PackageItem,
  UIComponent,
  UIList,
  type UIObject,
  UIPackage,
  UIRoot,
} from "#uikit";
import { ContentFiles } from "./ContentFiles";
import { effectsOf, showEffect } from "./effects";
import { button, choice, element, labelled } from "./htmlControls";

/**
 * A page for developers that shows single components, skeletons and effects of the game. The URL selects one, such as
 * "#UIPublic/ItemCell" or "#Spine/role/jianke". "?bare" hides everything but the stage.
 */
const itemList = document.getElementById("items")!;
const controls = document.getElementById("controls")!;
const stage = new Stage();
const root = UIRoot.start(stage);
ExtendManager.doExtend();
let shown: UIObject | null = null;
let paths: string[] = [];

if (new URLSearchParams(location.search).has("bare")) {
  // Both elements stay usable after their removal, so the code below can go on filling them
  // unseen.
  itemList.remove();
  controls.remove();
  document.body.style.gridTemplateColumns = "1fr";
}
const canvas = document.getElementById("stage") as HTMLCanvasElement;
editing.editor = new DomTextEditor(canvas);
await stage.show(canvas);
await load();
// Added only now, because show() needs the packages and paths that load() provides.
window.addEventListener("hashchange", show);
// Skeletons, particles and widgets may still be loading at this point, since show() doesn't wait
// for them.
document.title = "Gallery ready";

async function load() {
  const files = await ContentFiles.open();
  await files.loadPackages();
  // The game's own loading code gets the same paths and folder that ContentFiles uses. They are
  // set before show() creates anything.
  AssetUtil.FileMd5Map = files.paths;
  AssetUtil.serverAddress = `${location.origin}/content/GameAssets/`;
  paths = [...files.paths.keys()];
  const packages = UIPackage.all.toSorted((a, b) => a.name.localeCompare(b.name));
  itemList.replaceChildren(
    ...packages.flatMap((owner) => [
      element("h2", owner.name),
      ...[...owner.items.values()].filter((item) => item.data.type === "component").map(linkToItem),
    ]),
    element("h2", "Skeletons and particles"),
    ...effectsOf(paths).map((path) => linkTo(path, path)),
  );
  show();
}

function linkToItem({ owner, name }: PackageItem) {
  return linkTo(name, `${owner.name}/${name}`);
}

function linkTo(text: string, address: string) {
  const link = element("a", text);
  link.href = `#${address}`;
  return link;
}

function show() {
  shown?.dispose();
  shown = null;
  controls.replaceChildren();
  const address = decodeURIComponent(location.hash.slice(1));
  for (const link of itemList.querySelectorAll("a"))
    link.classList.toggle("chosen", link.getAttribute("href") === `#${address}`);
  shown = showEffect(address, controls, paths);
  // The holder's origin is its middle, so it needs no correction by its size, unlike the
  // components below.
  if (shown) return root.addChild(shown).setPosition(root.width / 2, root.height / 2);
  const item = UIPackage.getItemByURL(address);
  // With an unknown address the stage stays empty.
  if (!item) return;
  shown = root.addChild(createItem(item));
  // A component as wide as the design is taken for a whole screen and fills the root; others keep
  // their size and are centred.
  if (item.width === stage.designWidth) shown.setSize(root.width, root.height);
  else shown.setPosition((root.width - shown.width) / 2, (root.height - shown.height) / 2);
  if (shown instanceof UIComponent) offerControls(shown);
  if (item.owner.name === "Gallery") void fillWithWidgets(shown, item.name);
}

/** The module is loaded only here, because it needs the game's code. */
async function fillWithWidgets(sheet: UIObject, name: string) {
  const { fillSheet } = await import("./prepareWidgets");
  // Another item may have been chosen while the module was loading, and show() has then disposed
  // this sheet.
  if (sheet.isValid) fillSheet(sheet, name);
}

/**
 * Adds controls for what the component itself offers: its controllers' pages, its transitions, the
 * lengths of lists that are its direct children, and its text and icon.
 */
function offerControls(component: UIComponent) {
  for (const { name, pages, selectedPage } of component.controllers) {
    const selectPage = (page: string) => {
      component.getController(name)!.selectedPage = page;
    };
    controls.append(labelled(name, choice(pages, selectedPage, selectPage)));
  }
  for (const transition of component.transitions)
    controls.append(
      labelled(
        transition.name,
        button("▶", () => transition.play()),
      ),
    );
  for (const list of component.children.filter((child) => child instanceof UIList)) {
    const items = element("input");
    items.type = "number";
    items.value = `${list.numItems}`;
    // A cleared field counts as 0 and empties the list.
    items.oninput = () => list.setNumItems(Number(items.value));
    controls.append(labelled(`items of ${list.name}`, items));
  }
  // Only an empty text is replaced, so that there is something to see. This comes before the loop,
  // whose input then starts with the sample.
  component.text ||= "文字";
  for (const property of ["text", "icon"] as const) {
    const input = element("input");
    input.value = component[property];
    input.oninput = () => {
      component[property] = input.value;
    };
    controls.append(labelled(property, input));
  }
}
