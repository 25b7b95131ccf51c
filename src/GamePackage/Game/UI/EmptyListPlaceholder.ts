import { ViewManager } from "#core";
import { later } from "#engine";
import {
  type ChildData,
  factory,
  type UIButton,
  type UIComponent,
  UILabel,
  UIList,
  type UIObject,
} from "#uikit";
import { ModuleId } from "../Consts/ModuleId";
import { ModuleUtil } from "../Utils/ModuleUtil";
import { resizeWindowPart } from "./fitWindow";

/** Its height without a button. */
const WORDS = 268;
/** The edges that can close around what stands in them. */
const FRAME = /Frame$|^popup$/;

/** The way out of a pop-up that lies over the place which its words mean. */
const BACK = "back";

/**
 * Stands where a list has nothing to show, and as long as it does, its window is no higher than that takes. Where its
 * words say where to go, the design's `marker` names the module, or "back", and what the button says.
 */
export class EmptyListPlaceholder extends UILabel {
  private reopen?: () => void;

  override setup(data: ChildData) {
    super.setup(data);
    const [way, title] = data.tooltips?.split(" ") ?? [];
    if (!way || !title) return;
    const button = this.getChild<UIButton>("btn_go")!;
    this.getController("way")?.select("button");
    button.text = title;
    button.addClickListener(() => {
      if (way === BACK) ViewManager.closeTopView();
      else ModuleUtil.openModule(ModuleId[way as keyof typeof ModuleId]);
    });
  }

  override onActive(active: boolean) {
    super.onActive(active);
    // Whether it stays is clear when the window has been filled.
    later(0, () => this.isValid && this.fit());
  }

  private fit() {
    const isSeen = this.node.activeInHierarchy;
    if (isSeen === !!this.reopen) return;
    this.reopen?.();
    this.reopen = isSeen ? this.close() : undefined;
  }

  private close() {
    const { area, y } = this;
    if (!area || !isFramed(this)) return () => {};
    const needed = this.getController("way")?.selectedIndex ? this.sourceHeight : WORDS;
    const reopen = resizeWindowPart(area, Math.min(area.height, needed));
    const top = area === this.parent ? 0 : area.top;
    this.y += top + (area.height - needed) / 2 - this.top;
    return () => {
      reopen();
      this.y = y;
    };
  }

  /** The list in whose place it stands, or a part that holds nothing else. */
  private get area() {
    const middle = this.top + this.height / 2;
    const { parent } = this;
    const others = parent?.children.filter((other) => other !== this) ?? [];
    const list = others.find(
      (other) => other instanceof UIList && other.top <= middle && other.top + other.height >= middle,
    );
    const isAlone = others.every((other) => other instanceof UIList || !other.internalVisible);
    return list ?? (isAlone ? parent : undefined);
  }
}

/** Whether it stands in a window, and not on one of the pages that fill the screen. */
function isFramed(object: UIObject) {
  const around: UIComponent[] = [];
  for (let { parent } = object; parent; { parent } = parent) around.push(parent);
  const hasFrame = ({ children }: UIComponent) =>
    children.some(({ packageItem }) => FRAME.test(packageItem?.name ?? ""));
  return around.some(hasFrame) && !around.some((part) => part.getChild("bottomBtnBar"));
}

factory.roles.standIn = EmptyListPlaceholder;
