import { type WithTypedDesign, withDesign } from "#core";
import type { DesignPath } from "#uikit";
import { BindView } from "./BindView";
import { MutiWindow } from "./MutiWindow";
import { Window } from "./Window";

// A class names its design once, and so gets typed children and pages: `class BagView extends windowOf("bag/BagView")`.

export const windowOf = <A extends DesignPath>(address: A) => withDesign(Window, address);

export const tabbedWindowOf = <A extends DesignPath>(address: A) => withDesign(MutiWindow, address);

export class TabPage extends Window {
  override _isFullScreen = false;
  override isAutoSizeToParent = true;
}

export const tabPageOf = <A extends DesignPath>(address: A) => withDesign<A, Window>(TabPage, address);

/** The widget may name several designs that share the children it uses. */
export const binderOf = <A extends DesignPath>(..._addresses: A[]) =>
  BindView as new () => BindView as new () => WithTypedDesign<A, BindView>;
