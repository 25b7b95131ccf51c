import { factory } from "./factory";
import { UIButton } from "./UIButton";
import { UIComboBox } from "./UIComboBox";
import { UIComponent } from "./UIComponent";
import { UIGraph } from "./UIGraph";
import { UIGroup } from "./UIGroup";
import { UIImage } from "./UIImage";
import { UIInput } from "./UIInput";
import { UILabel } from "./UILabel";
import { UIList } from "./UIList";
import { UILoader } from "./UILoader";
import { UIProgressBar } from "./UIProgressBar";
import { UIRichText } from "./UIRichText";
import { UISlider } from "./UISlider";
import { UIText } from "./UIText";

factory.kinds = {
  component: UIComponent,
  graph: UIGraph,
  group: UIGroup,
  image: UIImage,
  input: UIInput,
  list: UIList,
  loader: UILoader,
  rich: UIRichText,
  text: UIText,
};
factory.roles = {
  component: UIComponent,
  button: UIButton,
  combo: UIComboBox,
  label: UILabel,
  progress: UIProgressBar,
  slider: UISlider,
  /** Notice in place of an empty list. The game sets its own class. */
  standIn: UILabel,
  /** Dark background behind a pop-up. The game sets its own class. */
  veil: UIComponent,
};

export { DomTextEditor } from "./DomTextEditor";
export * from "./designedParts";
export { KitEvent, UIEvent } from "./events";
export { buildFor, createItem, createObject, createObjectFromURL, factory, type ObjectPool } from "./factory";
export { followFinger, screenPoint } from "./fingers";
export { escapeMarkup, parseMarkup } from "./markup";
export type * from "./packageFormat";
export { type PackageItem, textureOf, UIPackage } from "./packages";
export { StepwiseScreenBuilder } from "./StepwiseScreenBuilder";
export type { UIController } from "./UIController";
export type { ListenerKey } from "./UIEventTarget";
export { editing, type TextEditor } from "./UIInput";
export { pictureSource } from "./UILoader";
export { UIObject } from "./UIObject";
export { UIRoot } from "./UIRoot";
export type { UIScrollPane } from "./UIScrollPane";
export type { UITransition } from "./UITransition";
export {
  UIButton,
  UIComboBox,
  UIComponent,
  UIGraph,
  UIGroup,
  UIImage,
  UIInput,
  UILabel,
  UIList,
  UILoader,
  UIProgressBar,
  UIRichText,
  UISlider,
  UIText,
};
