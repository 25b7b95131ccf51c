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
import { resizeWindowPart } from "./fitHeightToContent";

/** Without a button, in UI units. */
const TEXT_HEIGHT = 268;
/** Window frames that can shrink to fit their content. */
const FRAME = /Frame$|^popup$/;

/** For texts that suggest something to do on the screen behind the pop-up. */
const BACK = "back";

/**
 * While it is visible, its pop-up is only as high as the placeholder needs. It has a button if the design's `marker`
 * (`tooltips` in the code) is set: the first word is the module that the button opens, or "back" to close the pop-up;
 * the second word is the button's text, the third, if any, the page of the module's window.
 */
export class EmptyListPlaceholder extends UILabel {
  private restoreHeight?: () => void;

  override setup(data: ChildData) {
    super.setup(data);
    const [target, title, page] = data.tooltips?.split(" ") ?? [];
    if (!target || !title) return;
    const button = this.getChild<UIButton>("btn_go")!;
    this.getController("way")?.select("button");
    button.text = title;
    button.addClickListener(() => {
      if (target === BACK) ViewManager.closeTopView();
      else
        ModuleUtil.openModule(ModuleId[target as keyof typeof ModuleId], true, page ? { page } : undefined);
    });
  }

  override onActive(active: boolean) {
    super.onActive(active);
    // Only in the next frame is it clear whether the list stays empty.
    later(0, () => this.isValid && this.fit());
  }

  private fit() {
    const isSeen = this.node.activeInHierarchy;
    if (isSeen === !!this.restoreHeight) return;
    this.restoreHeight?.();
    this.restoreHeight = isSeen ? this.shrinkWindow() : undefined;
  }

  private shrinkWindow() {
    const { area, y } = this;
    if (!area || !isFramed(this)) return () => {};
    const needed = this.getController("way")?.selectedIndex ? this.sourceHeight : TEXT_HEIGHT;
    const restoreHeight = resizeWindowPart(area, Math.min(area.height, needed));
    const top = area === this.parent ? 0 : area.top;
    this.y += top + (area.height - needed) / 2 - this.top;
    return () => {
      restoreHeight();
      this.y = y;
    };
  }

  /**
   * Shrinks to the height of the placeholder: the empty list behind it or, if nothing but lists is visible beside it,
   * its parent.
   */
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

/** Full-screen pages don't count. */
function isFramed(object: UIObject) {
  const ancestors: UIComponent[] = [];
  for (let { parent } = object; parent; { parent } = parent) ancestors.push(parent);
  const hasFrame = ({ children }: UIComponent) =>
    children.some(({ packageItem }) => FRAME.test(packageItem?.name ?? ""));
  return ancestors.some(hasFrame) && !ancestors.some((part) => part.getChild("bottomBtnBar"));
}

factory.roles.standIn = EmptyListPlaceholder;
