import type { AutoSize } from "#engine";

/**
 * File format of UI packages, which the content build writes from the screens' XML files. Fields with default values
 * are left out.
 *
 * The package "Bag" is the file "uikit_ver/Bag.bin", which contains this object as JSON. Its atlas pages are
 * "uikit_ver/Bag_0.png" and so on.
 */
export interface PackageData {
  /** Eight characters. "ui://" + this id + an item's id is the item's permanent URL. */
  id: string;
  name: string;
  /** File names, without the folder. */
  pages: string[];
  /** Sizes in pixels of the last pages, which aren't loaded together with the package. */
  laterPages?: Pair[];
  /** By name. */
  items: Record<string, ItemData>;
}

export type ItemData = PictureData | ComponentData;

export interface PictureData {
  type: "picture";
  id: string;
  /** In design units. */
  size: Pair;
  /** In pixels of the atlas page. */
  frame: [page: number, x: number, y: number, width: number, height: number];
  /** In design units. */
  slice?: SliceInsets;
}

export interface ComponentData {
  type: "component";
  id: string;
  size: Pair;
  /** Missing for a plain container. */
  role?: "button" | "label" | "standIn" | "veil" | "progress" | "slider" | "combo";
  button?: {
    mode?: "plain" | "check" | "radio";
    /** Key in the sound table, or file path. */
    sound?: string;
    down?: "scale" | "none";
  };
  progress?: { title?: "percent" | "value" | "valueMax" | "max" | "none"; reverse?: boolean };
  combo?: {
    /** A component that contains a list named "list", written like a child's `src`. */
    dropdown: string;
    visibleItems?: number;
  };
  /** The whole area takes touches, not only the children. Default true. */
  opaque?: boolean;
  overflow?: "visible" | "hidden" | "scroll";
  scroll?: ScrollData;
  pivot?: Pair;
  controllers?: ControllerData[];
  children: ChildData[];
  transitions?: TransitionData[];
}

export interface ControllerData {
  name: string;
  pages: string[];
  selected?: number;
}

export type ChildData = {
  type: "image" | "loader" | "text" | "rich" | "input" | "graph" | "group" | "list" | "component";
  name: string;
  xy: Pair;
  size: Pair;
  /** Centre of rotation and scaling as fractions of the size. With `anchor`, x and y also refer to that point. */
  pivot?: Pair;
  anchor?: boolean;
  scale?: Pair;
  rotation?: number;
  alpha?: number;
  visible?: boolean;
  touchable?: boolean;
  grayed?: boolean;
  /** Index of the group among the children. */
  group?: number;
  tooltips?: string;
  gears?: GearData[];
  relations?: RelationData[];
  /** "Package/Item", or "Item" in the same package. For a loader, any value of its `url`. */
  src?: string;
  color?: string;
  text?: TextData;
  input?: { prompt?: string; maxLength?: number; numeric?: boolean; password?: boolean };
  graph?: { shape: "rect" | "ellipse"; fill?: string; line?: string; lineSize?: number; radius?: number };
  loader?: {
    fill?: "none" | "scale" | "scaleFree" | "matchWidth" | "matchHeight";
    align?: Align;
    valign?: VerticalAlign;
    shrinkOnly?: boolean;
    autoSize?: boolean;
    /** Only turns off the check for wrong proportions. */
    mayStretch?: boolean;
    /** Heights of the picture's top and bottom, which keep their proportions when the middle is stretched. */
    keeps?: Pair;
  };
  fillAmount?: { method: "horizontal" | "vertical" | "radial"; amount: number; reverse?: boolean };
  list?: ListData;
  /** Settings for the component that this child shows. */
  title?: string;
  icon?: string;
  selected?: boolean;
  pages?: Record<string, number | string>;
  value?: { value: number; max: number; min?: number };
};

export interface TextData {
  text?: string;
  size: number;
  color: string;
  /** The `backgroundColor` of the text's style. */
  ground?: string;
  /** Default 700. */
  weight?: number;
  align?: Align;
  valign?: VerticalAlign;
  /** Minimum height of a line. Default: 1.3 times the font size. */
  lineHeight?: number;
  stroke?: [color: string, width: number];
  /** See `LabelBox`. */
  autoSize?: AutoSize;
  singleLine?: boolean;
  underline?: boolean;
  italic?: boolean;
}

export interface ListData {
  item?: string;
  layout: "column" | "row" | "flowRow" | "flowColumn" | "pagination";
  gap?: Pair;
  /** Items per line in a flow layout or on a page; 0 for as many as fit. */
  perLine?: number;
  lines?: number;
  align?: Align;
  valign?: VerticalAlign;
  /** The items of a line fill the list's width (column, flowRow) or height (others). */
  stretch?: boolean;
  select?: "single" | "multiple" | "none";
  /** See `ItemSelection.selectionController`. */
  controller?: string;
  virtual?: boolean;
  scroll?: ScrollData;
  overflow?: "visible" | "hidden" | "scroll";
  foldInvisible?: boolean;
  items?: {
    src?: string;
    name?: string;
    title?: string;
    icon?: string;
    pages?: Record<string, number | string>;
  }[];
}

export interface ScrollData {
  direction: "vertical" | "horizontal" | "both";
  bounce?: boolean;
  snap?: boolean;
  pageMode?: boolean;
}

export interface RelationData {
  /** Name of a sibling; "" means the parent. */
  target: string;
  /**
   * "left-left", "right-right", "width-width", "center-center", …; "width-0.5" grows by half of the target's growth.
   */
  sides: string[];
}

/**
 * Makes a property of an object depend on the selected page of a controller. `values` has the property's values by page
 * name; `base` is for all other pages. Formats by kind:
 * - xy: position in the component at its designed size; relations still apply
 * - size, scale: pairs of numbers
 * - look: an object with some of alpha, rotation, grayed and touchable
 * - color, text, icon: texts
 * - fontSize: a number
 */
export type GearData = {
  controller: string;
  tween?: { duration: number; ease?: string; delay?: number };
} & (
  | { kind: "visible"; pages: string[] }
  | {
      kind: "xy" | "size" | "scale" | "look" | "color" | "text" | "icon" | "fontSize";
      values: Record<string, any>;
      base: any;
    }
);

/** All times are in seconds. */
export interface TransitionData {
  name: string;
  /** Whenever the component becomes visible. `times`: -1 for endlessly. */
  autoPlay?: { times: number; delay?: number };
  steps: StepData[];
}

/**
 * Formats of `from` and `to` by action:
 * - xy: offset from the object's normal position
 * - size, scale, skew, pivot: pairs of numbers
 * - alpha, rotation: numbers
 * - color, text, icon: texts
 * - visible: true or false
 * - shake: [amplitude]
 * - sound: key in the sound table, or file path
 * - play: name of a transition of the target
 * - page: [controller, page]
 */
export interface StepData {
  time: number;
  /** Name of a child; "" means the component itself. */
  target: string;
  action:
    | "xy"
    | "size"
    | "scale"
    | "alpha"
    | "rotation"
    | "skew"
    | "color"
    | "visible"
    | "pivot"
    | "shake"
    | "sound"
    | "play"
    | "text"
    | "icon"
    | "page";
  from?: any;
  to: any;
  duration?: number;
  ease?: string;
  /** Additional passes; -1 for endless. With `yoyo` every second pass runs backwards. */
  repeat?: number;
  yoyo?: boolean;
  label?: string;
}

export type Pair = [x: number, y: number];
export type SliceInsets = [left: number, top: number, right: number, bottom: number];
export type Align = "left" | "center" | "right";
export type VerticalAlign = "top" | "middle" | "bottom";
