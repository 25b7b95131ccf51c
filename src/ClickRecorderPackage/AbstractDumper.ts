import type { Node } from "#engine";
import { UIObject, UIRoot } from "#uikit";

interface Entry {
  name: string;
  payload: ReturnType<typeof attributesOf>;
  children?: Entry[];
}

/** Nodes left out with all their children, by name. */
const HIDDEN = ["Canvas", "[TweenManager]", "PROFILER-NODE"];
/** Left out unless they have children. */
const PLAIN_TYPES = ["Sprite", "UIImage"];
const PLAIN_NAMES = ["Container", "icon", "icon2", "New Node"];

/** Describes the screen's contents as a tree, for test tools. */
export class AbstractDumper {
  getRoot() {
    return UIRoot.instance.node;
  }

  dumpHierarchy() {
    return this.dumpHierarchyImpl(this.getRoot());
  }

  dumpHierarchyImpl(node?: Node | null): Entry | undefined {
    if (!node) return undefined;
    const payload = attributesOf(node);
    const { name, type, visible } = payload;
    if (!visible || HIDDEN.includes(name)) return undefined;
    const children = node.children
      .map((child) => this.dumpHierarchyImpl(child))
      .filter((child) => child !== undefined);
    if (children.length > 0) return { name, payload, children };
    return PLAIN_TYPES.includes(type) || PLAIN_NAMES.includes(name) ? undefined : { name, payload };
  }
}

/** Positions and sizes are fractions of the screen, from its upper left corner. */
function attributesOf(node: Node) {
  const { width, height } = UIRoot.instance.stage;
  const object = node.owner instanceof UIObject ? node.owner : undefined;
  const { x, y } = node.localToGlobal({ x: 0, y: 0 });
  return {
    name: object?.name || node.name || "<no-name>",
    type: (object ?? node).constructor.name,
    visible: node.activeInHierarchy,
    pos: [x / width, 1 - y / height],
    size: [node.width / width, node.height / height],
    scale: [node.scaleX, node.scaleY],
    anchorPoint: [node.anchorX, 1 - node.anchorY],
    zOrders: { local: node.order, global: node.order },
    rotation: node.angle,
    touchable: node.touchable,
    text: object?.text || undefined,
    enabled: object && !object.grayed,
  };
}
