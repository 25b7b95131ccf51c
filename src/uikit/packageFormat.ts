/**
 * What a UI package looks like as a file. The content build writes it from the screens' XML;
 * the kit reads nothing else. Fields that hold their default are left out.
 *
 * The package "Bag" is the file "uikit_ver/Bag.bin", this record as JSON; its pages are "uikit_ver/Bag_0.png" and so on.
 */
export interface PackageData {
  /** Eight characters; "ui://" + this + an item's id names the item for good. */
  id: string;
  name: string;
  /** Atlas pages, as file names beside the package's own file. */
  pages: string[];
  /** The sizes in pixels of the last pages, which come after the game has begun. */
  laterPages?: Pair[];
  /** By item name. */
  items: Record<string, ItemData>;
}

export type ItemData = PictureData | ComponentData;

export interface PictureData {
  type: "picture";
  id: string;
  /** In units of the screen. */
  size: Pair;
  /** Page number and rectangle in the page's pixels. */
  frame: [page: number, x: number, y: number, width: number, height: number];
  /** What must not stretch, in units of the screen: left, top, right, bottom. */
  slice?: SliceInsets;
}

export interface ComponentData {
  type: "component";
  id: string;
  size: Pair;
  /** What the component is beyond a container. */
  role?: "button" | "label" | "standIn" | "veil" | "progress" | "slider" | "combo";
  button?: {
    mode?: "plain" | "check" | "radio";
    /** Sound file played by a tap. */
    sound?: string;
    down?: "scale" | "none";
  };
  progress?: { title?: "percent" | "value" | "valueMax" | "max" | "none"; reverse?: boolean };
  combo?: {
    /** Address of the component that drops down; it holds a list named "list". */
    dropdown: string;
    visibleItems?: number;
  };
  /** Touches stop here even where no child is. Default true. */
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
  /** Share of the size around which the object turns and grows; with `anchor`, x and y name that point. */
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
  /** Text that code reads as a marker. */
  tooltips?: string;
  gears?: GearData[];
  relations?: RelationData[];
  /** "Package/Item", or "Item" within the same package; of a loader any address that its url takes. */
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
    /** Its picture may be drawn wider or higher than it is. */
    mayStretch?: boolean;
    /** So much of its picture's head and foot keeps its shape, and only what lies between them gives way. */
    keeps?: Pair;
  };
  fillAmount?: { method: "horizontal" | "vertical" | "radial"; amount: number; reverse?: boolean };
  list?: ListData;
  /** Set on the component inside: its title, icon, selected page and the like. */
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
  /** The colour behind the text, to which those of its letters are fitted. */
  ground?: string;
  /** Default 700. */
  weight?: number;
  align?: Align;
  valign?: VerticalAlign;
  /** Default 1.3 times the size, rounded. */
  lineHeight?: number;
  /** Outline colour and width, drawn under the fill. */
  stroke?: [color: string, width: number];
  /** none: fixed box; both: grows both ways; height: fixed width; shrink: smaller letters until it fits. */
  autoSize?: "none" | "both" | "height" | "shrink";
  singleLine?: boolean;
  underline?: boolean;
  italic?: boolean;
}

export interface ListData {
  item?: string;
  layout: "column" | "row" | "flowRow" | "flowColumn" | "pagination";
  gap?: Pair;
  /** Items in a line of a flow layout; 0 as many as fit. */
  perLine?: number;
  lines?: number;
  align?: Align;
  valign?: VerticalAlign;
  /** Items take the list's width (column) or height (row). */
  stretch?: boolean;
  select?: "single" | "multiple" | "none";
  /** A controller of the component that turns to the page of the selected item, and back. */
  controller?: string;
  virtual?: boolean;
  scroll?: ScrollData;
  overflow?: "visible" | "hidden" | "scroll";
  foldInvisible?: boolean;
  /** Items put there by the designer. */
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
  /** Name of a sibling; "" is the parent. */
  target: string;
  /** "left-left", "right-right", "width-width", "center-center", …; "width-0.5" takes half of the target's growth. */
  sides: string[];
}

/**
 * Values by page name, `base` for the other pages. xy: place in the component at its designed size, moved along with the
 * object's relations; size and scale: pairs; look: { alpha, rotation, grayed, touchable }, any of them; color, text,
 * icon: texts; fontSize: a number.
 */
export type GearData = {
  controller: string;
  tween?: { duration: number; ease?: string; delay?: number };
} & (
  | { kind: "visible"; pages: (number | string)[] }
  | {
      kind: "xy" | "size" | "scale" | "look" | "color" | "text" | "icon" | "fontSize";
      values: Record<string, any>;
      base: any;
    }
);

/** All times are seconds. */
export interface TransitionData {
  name: string;
  /** Plays by itself whenever the component comes on display. */
  autoPlay?: { times: number; delay?: number };
  steps: StepData[];
}

/**
 * from and to by action. xy: an offset from where the object stands by design, its relations and gears included; size,
 * scale, skew, pivot: pairs; alpha, rotation: numbers; color, text, icon: texts; visible: true or false; shake:
 * [amplitude]; sound: file; play: name of a transition of the target; page: [controller, page].
 */
export interface StepData {
  time: number;
  /** Name of a child; "" is the component. */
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
  /** Further passes, -1 endless; with `yoyo` every second one runs back. */
  repeat?: number;
  yoyo?: boolean;
  label?: string;
}

export type Pair = [x: number, y: number];
export type SliceInsets = [left: number, top: number, right: number, bottom: number];
export type Align = "left" | "center" | "right";
export type VerticalAlign = "top" | "middle" | "bottom";
