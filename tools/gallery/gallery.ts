import { Stage } from "#engine";
import { createItem, type PackageItem, UIComponent, type UIObject, UIPackage, UIRoot } from "#uikit";
import { ContentFiles } from "./files";

/**
 * Shows any part of the content by itself. The address names it ("#UIPublic/ItemCell"), so that a link or a
 * screenshot finds it again; "?bare" leaves only the stage.
 */
const itemList = document.getElementById("items")!;
const controls = document.getElementById("controls")!;
const stage = new Stage();
const root = UIRoot.start(stage);
let shown: UIObject | null = null;

if (new URLSearchParams(location.search).has("bare")) {
  itemList.remove();
  controls.remove();
  document.body.style.gridTemplateColumns = "1fr";
}
await stage.show(document.getElementById("stage") as HTMLCanvasElement);
await reload();
window.addEventListener("hashchange", show);
import.meta.hot?.on("content", reload);
document.title = "Gallery ready";

async function reload() {
  await (await ContentFiles.open()).loadPackages();
  itemList.replaceChildren(
    ...UIPackage.all.flatMap((owner) => [
      element("h2", owner.name),
      ...[...owner.items.values()].filter((item) => item.data.type === "component").map(linkTo),
    ]),
  );
  show();
}

function linkTo(item: PackageItem) {
  const link = element("a", item.name);
  link.href = `#${item.owner.name}/${item.name}`;
  return link;
}

function show() {
  shown?.dispose();
  shown = null;
  const item = UIPackage.getItemByURL(decodeURIComponent(location.hash.slice(1)));
  controls.replaceChildren();
  if (!item) return;
  shown = root.addChild(createItem(item));
  if (item.width === stage.designWidth) shown.setSize(root.width, root.height);
  else shown.setPosition((root.width - shown.width) / 2, (root.height - shown.height) / 2);
  if (shown instanceof UIComponent) offerControls(shown);
}

/** Its pages, movements and texts, to play with. */
function offerControls(component: UIComponent) {
  for (const controller of component.controllers) {
    const select = element("select");
    select.append(
      ...controller.pages.map((page) => new Option(page, page, false, page === controller.selectedPage)),
    );
    select.onchange = () => {
      controller.selectedPage = select.value;
    };
    controls.append(labelled(controller.name, select));
  }
  for (const transition of component.transitions) {
    const button = element("button", "▶");
    button.onclick = () => transition.play();
    controls.append(labelled(transition.name, button));
  }
  for (const property of ["text", "icon"] as const) {
    const input = element("input");
    input.value = component[property];
    input.oninput = () => {
      component[property] = input.value;
    };
    controls.append(labelled(property, input));
  }
}

function labelled(name: string, control: HTMLElement) {
  const label = element("label", `${name} `);
  label.append(control);
  return label;
}

function element<Name extends keyof HTMLElementTagNameMap>(name: Name, text = "") {
  const made = document.createElement(name);
  made.textContent = text;
  return made;
}
