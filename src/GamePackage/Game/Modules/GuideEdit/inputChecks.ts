/**
 * Tests a designer's input on the screen behind the guide editor. The `probe…` functions return a message for the
 * designer.
 */
import { pathOfClick } from "#core";
import type { Touch, TouchKind } from "#engine";
import { DynamicConfigData, ModelManager } from "#game";
import { UIComponent, type UIObject, UIRoot } from "#uikit";
import { isNamed, isOnStage, itemOf } from "../Guide/Pointer/findTarget";

export interface EditorInput {
  view: string;
  node: string;
  nodeType: string;
  listParam: string;
}

/**
 * An object that isn't a `UIComponent` has no children to list, so an empty list is logged for it.
 */
const logChildren = (object: UIObject) =>
  console.log(object.name, object instanceof UIComponent ? object.children.map(({ name }) => name) : []);

/**
 * Only the window on top counts. If it has another name than the typed one, `then` isn't called,
 * and the message ends with the name of the window that is on top instead.
 */
function inWindow({ view }: EditorInput, then: (root: UIComponent) => string) {
  const window = ModelManager.GuideModel.getTopView()?.window;
  if (window?.view && isNamed(window, view)) return then(window.view);
  return DynamicConfigData.Desc.descAuto141 + (window?._compName ?? "");
}

const atNode = (typed: EditorInput, then: (node: UIObject) => string) =>
  inWindow(typed, (root) => {
    // The node has to be on the stage, too: one that exists in the window but isn't displayed gets
    // the same message as a missing one.
    const node = root.getChild(typed.node);
    return isOnStage(node) ? then(node) : DynamicConfigData.Desc.descAuto144;
  });

export const probeView = (typed: EditorInput) =>
  inWindow(typed, (root) => {
    logChildren(root);
    return DynamicConfigData.Desc.descAuto142;
  });

export const probeNode = (typed: EditorInput) =>
  atNode(typed, (node) => {
    logChildren(node);
    return DynamicConfigData.Desc.descAuto143;
  });

export function probeList(typed: EditorInput) {
  const { descAuto125: wrong, descAuto145: missing, descAuto146: found } = DynamicConfigData.Desc;
  // The fields are checked before the window, so an empty `listParam` or another node type is
  // reported even if the view's name is wrong as well. `nodeType` is typed text, hence the
  // comparison with a string.
  if (!typed.listParam || typed.nodeType !== "2") return wrong;
  return atNode(typed, (node) => {
    if (!(node instanceof UIComponent)) return `${wrong}，${missing}`;
    const item = itemOf(node, typed.listParam);
    // Scrolls to the item, so that the designer can see which one the parameter has found.
    if (item) node.scrollPane?.scrollToView(item);
    return item ? found : missing;
  });
}

/** Until the page is reloaded. Designers need the paths for the field `node`. */
export function logClicks() {
  UIRoot.instance.stage.touches.watchers.add(logClick);
}

function logClick(kind: TouchKind, touch: Touch) {
  // For other kinds of touches `path` is `false`, and nothing is logged.
  const path = kind === "click" && pathOfClick(touch);
  if (path) console.log(`===========>节点路径：${path}`);
}
