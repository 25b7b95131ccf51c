/*
 * Turns the XML element of one component into data for the UI kit, together with TypeScript types
 * for its named elements. Reading comes first: readChildren picks a reader for each element, which
 * gives it a box in a Yoga tree and usually, through add, an entry in the shared placed list. The
 * tree is then laid out four times, and finishChild combines the resulting rectangles with what
 * was read into positions, gears and relations. Whatever depends on a final size therefore waits
 * in a finish callback. An instance compiles once, because placed and classes only accumulate.
 */
import { Edge, MeasureMode, PositionType } from "yoga-layout";
import { buttonStyles } from "../../../sandbox/styles";
import { isSquashed } from "../../../src/uikit/isSquashed";
import type {
  ChildData,
  ComponentData,
  ControllerData,
  GearData,
  ListData,
  TextData,
} from "../../../src/uikit/packageFormat";
import { didYouMean } from "../Mistake";
import type { Element } from "../xml";
import { Box, type Rect } from "./Box";
import { readComponentAttributes, readControllers } from "./componentAttributes";
import { readPages, readStartPages, readWhens } from "./controllerPages";
import { growthOf, relationsOf } from "./relations";
import type { ScreenSet } from "./ScreenSet";
import { measureText, readColor, readText } from "./text";
import { readTransition } from "./transitions";

/** Data for the UI kit, and what other screens and the type declarations need. */
export interface Compiled {
  data: ComponentData;
  /** Area for elements that are placed inside the component, as distances from its left, top, right and bottom edge. */
  content?: number[];
  /** With "width", the component is as wide as the column that contains it. */
  stretch?: "width";
  /** TypeScript types of the named elements. */
  classes: Record<string, string>;
}

export const CLASS_OF_ROLE = {
  component: "UIComponent",
  button: "UIButton",
  label: "UILabel",
  progress: "UIProgressBar",
  slider: "UISlider",
  combo: "UIComboBox",
  standIn: "UILabel",
  veil: "UIComponent",
};
/**
 * The type that common records for a named element. readUse and readList replace it with a more
 * precise one when they know the component behind it. As a Record over the child types, it stops
 * compiling when a new type has no class here.
 */
export const CLASS_OF_TYPE: Record<ChildData["type"], string> = {
  image: "UIImage",
  loader: "UILoader",
  text: "UIText",
  rich: "UIRichText",
  input: "UIInput",
  graph: "UIGraph",
  group: "UIGroup",
  list: "UIList",
  component: "UIComponent",
};

/** A component is enlarged by this, to find out which of its elements move or grow with it. */
const GROWTH = 400;

/** An element whose position is known only after the layout. */
interface Placed {
  /**
   * Stays in the Yoga tree until the last layout; its rectangle is read again after each one that
   * matters.
   */
  box: Box;
  child: ChildData;
  /** The element moves when a text before it in the same row grows. */
  isPushed: boolean;
  /**
   * Called once, after the layouts, with the rounded rectangle; x and y are those of the pivot if
   * the child is anchored. It returns the gears and may reject the element because of its size.
   */
  finish(rect: Rect): GearData[];
}

/** Where the next element goes. */
interface Surroundings {
  box: Box;
  /**
   * Index in placed, which is also the index in the component's children. 0 is a valid group, so
   * test for undefined.
   */
  group?: number;
  /** An earlier text in the same row that may grow. */
  after?: string;
}

export class ComponentCompiler {
  /**
   * In reading order, which becomes the order of data.children. Groups are referred to by index,
   * so entries must not be removed or reordered.
   */
  private readonly placed: Placed[] = [];
  private readonly controllers: ControllerData[];
  /**
   * Also serves as the register of names already taken, by which duplicates are found.
   */
  private readonly classes: Record<string, string> = {};
  /** Otherwise its size depends on where it is used. */
  private isSized = true;

  constructor(
    private readonly screens: ScreenSet,
    private readonly packageName: string,
    private readonly itemName: string,
    private readonly element: Element,
  ) {
    // Read before everything else, so that an element can refer to a controller that stands after
    // it in the XML.
    this.controllers = readControllers(element);
  }

  compile(): Compiled {
    const { element } = this;
    const root = new Box();
    const [width, height] = this.ownSize();
    root.arrange(element, element.choice("flow", ["row", "column"]) === "row");
    // The size and the children are filled in after the layout.
    const data: ComponentData = {
      type: "component",
      id: "",
      size: [0, 0],
      ...readComponentAttributes(element),
      controllers: this.controllers.length > 0 ? this.controllers : undefined,
      children: [],
    };
    // The result isn't needed; the call makes a missing dropdown component fail here.
    if (data.combo) this.component(element, data.combo.dropdown);
    const content = element.numbers("content", 4);
    const stretch = element.choice("stretch", ["width"]);

    this.readChildren(element, { box: root });
    // An inline component shares its element with the screen around it, which still reads the name
    // and other attributes from it and finishes it in readChildren or readList.
    if (!this.screens.isInline(element)) element.finish();

    // On an axis without a known size, the layout reports how much the contents need. If that is
    // 0, the known size or else that of the screen is used: contents that need 300 x 0 are
    // designed at 300 x 1280.
    const needed = root.layOut(width, height);
    // Must be set before the finish callbacks run, because checkProportions skips components whose
    // size is only assumed.
    this.isSized = needed.width > 0 && needed.height > 0;
    // A component without a size of its own is laid out at the size of the screen, so that there is room between
    // elements at opposite edges.
    const designed = root.layOut(needed.width || (width ?? 720), needed.height || (height ?? 1280));
    data.size = [Math.round(designed.width), Math.round(designed.height)];
    // Collected right after the layout, since each later layOut rearranges the same boxes.
    const rects = this.placed.map(({ box }) => box.rect);
    // One axis grows at a time, so that growthOf can tell horizontal from vertical changes. An
    // element at the right edge moves by all 400, a centred one by 200.
    root.layOut(designed.width + GROWTH, designed.height);
    const wide = this.placed.map(({ box }) => box.rect);
    root.layOut(designed.width, designed.height + GROWTH);
    const high = this.placed.map(({ box }) => box.rect);
    data.children = this.placed.map((placed, i) =>
      finishChild(placed, rects[i], growthOf(rects[i], wide[i], high[i], GROWTH, GROWTH)),
    );
    // Yoga nodes aren't garbage-collected and must be freed by hand. No box may be used after
    // this; the finish callbacks have run by then.
    root.node.freeRecursive();

    // Read last, because readTransition gets the finished children.
    const transitions = element.children.filter(({ name }) => name === "transition");
    if (transitions.length > 0)
      data.transitions = transitions.map((transition) => readTransition(transition, data.children));
    return { data, content, stretch, classes: this.classes };
  }

  /**
   * The size attribute wins over width and height. Number turns "fill" and a missing value into
   * NaN, which becomes undefined and leaves that axis to the layout, so width="300" height="fill"
   * gives [300, undefined].
   */
  private ownSize() {
    const { element } = this;
    const [width, height] = element.numbers("size", 2) ?? [element.text("width"), element.text("height")];
    // A width or height such as "fill" depends on where the component is used.
    const known = (value?: string | number) => (Number.isNaN(Number(value)) ? undefined : Number(value));
    return [known(width), known(height)];
  }

  private readChildren(element: Element, surroundings: Surroundings) {
    // A copy, so that a text found in this row affects its later neighbours but not the caller's
    // elements.
    const inRow = { ...surroundings };
    for (const child of element.children) {
      // The code for the containing element reads these itself.
      if (NOT_SHOWN.has(child.name)) continue;
      const read = READERS[child.name];
      if (!read) child.fail(`there is no <${child.name}>${didYouMean(child.name, Object.keys(READERS))}`);
      // The readers are taken from the prototype and so need to be given their this.
      read.call(this, child, inRow);
      // Later elements of a left-aligned row follow the latest text that grows in both directions,
      // provided it has a name to refer to. In a row a, b, c, d where a and c are such texts, b
      // and c follow a, and d follows c.
      const last = this.placed.at(-1);
      const name = child.attributes.name;
      if (
        surroundings.box.isRow &&
        surroundings.box.align === "left" &&
        name &&
        last?.child.text?.autoSize === "both"
      )
        inRow.after = name;
      child.finish();
    }
  }

  /**
   * A row or column is mainly a box for the layout. It becomes a group in the data only if
   * something has to address it: a name, a visibility gear or visible="false".
   */
  readContainer(element: Element, { box: outer, group, after }: Surroundings) {
    const isRow = element.name === "row";
    const name = element.text("name");
    const box = outer.place(element, { stretch: "width" });
    box.arrange(element, isRow);
    const visible = this.visibility(element);
    if (name !== undefined || visible.gears.length > 0 || visible.visible === false) {
      const own: ChildData = { type: "group", name: name ?? "", xy: [0, 0], size: [0, 0], ...visible.child };
      const whens = readWhens(element, this.controllers, this.text, this.icon);
      // Added with the outer group, so that groups can nest; only afterwards does group change to
      // the new one. The base is empty, as a group has no text, colour or icon of its own.
      this.add(element, own, { box, group, after }, (rect) => [...visible.gears, ...whens(rect, {})]);
      // add has just pushed the group, so its index is the last one. A container that makes no
      // group hands the outer one to its children.
      group = this.placed.length - 1;
    }
    const back = element.text("back");
    if (back !== undefined) {
      // The background is pinned to all four edges, so it follows the container's size and takes
      // no room from the children. It is added before them and thus lies behind them.
      const filling = new Box(box);
      filling.node.setPositionType(PositionType.Absolute);
      for (const edge of [Edge.Left, Edge.Top, Edge.Right, Edge.Bottom]) filling.node.setPosition(edge, 0);
      const image: ChildData = { type: "image", name: "", xy: [0, 0], size: [0, 0] };
      image.src = this.screens.pictureIn(this.packageName, back) ?? this.noPicture(element, back);
      // No element is passed, so the container's follows attribute isn't applied to the background
      // as well.
      this.add(undefined, image, { box: filling, group, after });
    }
    // A nested row starts its own chain of growing texts. A column hands the earlier text on,
    // because that text pushes all of the column's elements aside.
    this.readChildren(element, { box, group, after: isRow ? undefined : after });
  }

  readSpace(element: Element, { box }: Surroundings) {
    // A space takes part in the layout only; nothing is added to placed.
    box.place(element, {});
  }

  readImage(element: Element, surroundings: Surroundings) {
    const src = element.required("src");
    const natural = this.screens.pictureOf(src) ?? this.noPicture(element, src);
    const change = element.children.find(({ name, attributes }) => name === "when" && attributes.src);
    if (change) change.fail("an <image> can't change its picture; use a <loader>");
    const child = this.common(element, "image");
    child.src = this.screens.pictureIn(this.packageName, src);
    child.color = readColor(element, "color");
    const method = element.choice("filling", ["horizontal", "vertical", "radial"]);
    if (method)
      child.fillAmount = { method, amount: element.number("amount") ?? 1, reverse: element.flag("reverse") };
    // The value isn't used here: checkProportions looks at the raw attribute once the size is
    // known.
    element.flag("mayStretch");
    this.put(element, child, surroundings, { width: natural.width, height: natural.height });
  }

  readLoader(element: Element, surroundings: Surroundings) {
    const child = this.common(element, "loader");
    // A loader may start without a picture, and then its natural size is 0 x 0. An unknown name
    // still fails, in icon.
    const natural = this.screens.pictureOf(element.attributes.src);
    child.src = this.icon(element, "src");
    child.color = readColor(element, "color");
    child.loader = {
      fill: element.choice("scaling", ["none", "scale", "scaleFree", "matchWidth", "matchHeight"]),
      align: element.choice("align", ["left", "center", "right"]),
      valign: element.choice("valign", ["top", "middle", "bottom"]),
      shrinkOnly: element.flag("shrinkOnly"),
      autoSize: element.flag("autoSize"),
      mayStretch: element.flag("mayStretch"),
      keeps: element.numbers("keeps", 2) as [number, number] | undefined,
    };
    this.put(element, child, surroundings, { width: natural?.width ?? 0, height: natural?.height ?? 0 });
  }

  readGraph(element: Element, surroundings: Surroundings) {
    const child = this.common(element, "graph");
    // A line colour alone is enough for an outline, as lineSize then defaults to 2. Without
    // either, lineSize stays undefined.
    const line = readColor(element, "line");
    child.graph = {
      shape: element.name === "ellipse" ? "ellipse" : "rect",
      fill: readColor(element, "color"),
      line,
      lineSize: element.number("lineSize") ?? (line ? 2 : undefined),
      radius: element.number("radius"),
    };
    this.put(element, child, surroundings, {});
  }

  readTextElement(element: Element, surroundings: Surroundings) {
    const child = this.common(element, element.name as "text" | "rich" | "input");
    // A missing text is read as "", so that measuring has a string to work with; trimmed drops it
    // again at the end.
    const data = readText(element, this.text(element, "text") ?? "", surroundings.box);
    child.text = data;
    if (element.name === "input")
      child.input = {
        prompt: this.text(element, "prompt"),
        maxLength: element.number("maxLength"),
        numeric: element.flag("numeric"),
        password: element.flag("password"),
      };
    const box = this.put(element, child, surroundings, { stretch: "width" });
    // A text in a row may become narrower to make room for its neighbours. In a column its height never shrinks.
    if (box.parent?.isRow) box.node.setFlexShrink(1);
    // Yoga calls this during the layouts, so data has to keep its text and font settings until the
    // last one. In undefined mode the text is measured without a limit; otherwise room is the
    // width available.
    box.node.setMeasureFunc((room, mode) =>
      measureText(data, mode === MeasureMode.Undefined ? undefined : room),
    );
  }

  /**
   * Places another component. readButton and readInline come here too, with an address that they
   * have worked out, and then src isn't required on the element.
   */
  readUse(element: Element, surroundings: Surroundings, src = element.required("src")) {
    // Compiled first, because its size, role, controllers and free area decide how this element is
    // read.
    const used = this.component(element, src);
    const child = this.common(element, "component");
    const { role } = used.data;
    // Replaces the general UIComponent from common with the type of this very component.
    if (child.name) this.classes[child.name] = `Part<"${this.fullAddress(src)}">`;
    child.src = this.screens.itemIn(this.packageName, src);
    child.title = this.text(element, "text") ?? this.text(element, "prompt");
    child.icon = this.icon(element, "icon");
    if (role === "button") child.selected = element.flag("selected");
    if (role === "progress" || role === "slider") {
      const value = element.number("value");
      // A value of 0 counts as given. Only a missing attribute leaves the child without a value.
      if (value !== undefined)
        child.value = { value, max: element.number("max") ?? 100, min: element.number("min") };
    }
    // These are pages of the used component's controllers, not of the component being compiled.
    child.pages = readStartPages(element, used.data);

    const [width, height] = used.data.size;
    // An inline component's children are its own contents and are compiled with it. Only for a
    // reference to another component do they go into its free area.
    const hasContents = element.children.some(
      ({ name }) => !NOT_SHOWN.has(name) && !this.screens.isInline(element),
    );
    // With contents, the height is left open so that they determine it.
    const box = this.put(element, child, surroundings, {
      width,
      height: hasContents ? undefined : height,
      stretch: used.stretch,
    });
    if (!hasContents) return;
    // These elements are arranged in the used component's free area. In the UI kit they are its siblings, in front of
    // it.
    box.arrange(element, false);
    // The free area becomes padding unless the element sets its own: a content of 10, 40, 10, 10
    // keeps the elements 40 below the top.
    if (element.attributes.padding === undefined) box.pad(used.content ?? [0, 0, 0, 0]);
    // The group stays that of the surroundings, since the used component isn't a group itself.
    this.readChildren(element, { ...surroundings, box });
  }

  /**
   * An explicit src wins, and the style isn't looked up then. With neither attribute, the primary
   * style supplies the component.
   */
  readButton(element: Element, surroundings: Surroundings) {
    const style = element.text("style") ?? "primary";
    this.readUse(
      element,
      surroundings,
      element.text("src") ??
        buttonStyles[style] ??
        element.fail(`there is no button style "${style}"${didYouMean(style, Object.keys(buttonStyles))}`),
    );
  }

  /**
   * Registers the element as a component of its own and then uses that one. The same element is
   * thus read for its contents and, here, for its placement.
   */
  readInline(element: Element, surroundings: Surroundings) {
    this.readUse(element, surroundings, this.screens.addInline(this.packageName, this.itemName, element));
  }

  readList(element: Element, surroundings: Surroundings) {
    const child = this.common(element, "list");
    const layout =
      element.choice("layout", ["column", "row", "flowRow", "flowColumn", "pagination"]) ??
      ("column" as const);
    const template = element.children.find(({ name }) => name === "component");
    // The list's name becomes part of the item's name: a list "goods" in "shop" yields
    // "shop_goods".
    const item = template
      ? this.screens.addInline(this.packageName, `${this.itemName}_${child.name}`, template)
      : element.text("item");
    // Compiling the item checks that it exists and gives the size from which the list's own size
    // is estimated. Without an item it counts as 0 x 0.
    const itemSize = item === undefined ? [0, 0] : this.component(element, item).data.size;
    // A list's children don't go through readChildren, so the template is finished here.
    template?.finish();
    const gap = (element.numbers("gap", 2) ?? [16, 16]) as [number, number];
    const scroll = element.choice("scroll", ["vertical", "horizontal", "both", "none"]);
    // These layouts continue sideways, so they scroll horizontally unless the scroll attribute
    // says otherwise.
    const isHorizontal = layout === "row" || layout === "flowColumn" || layout === "pagination";
    const direction = scroll ?? (isHorizontal ? "horizontal" : "vertical");
    const list: ListData = {
      item: item && this.screens.itemIn(this.packageName, item),
      layout,
      gap,
      perLine: element.number("perLine"),
      lines: element.number("lines"),
      align: element.choice("align", ["left", "center", "right"]),
      valign: element.choice("valign", ["top", "middle", "bottom"]),
      stretch: element.flag("stretch"),
      select: element.choice("select", ["single", "multiple", "none"]),
      controller: element.choice(
        "controller",
        this.controllers.map(({ name }) => name),
      ),
      virtual: element.flag("virtual"),
      foldInvisible: element.flag("foldInvisible"),
      overflow: direction === "none" ? element.choice("overflow", ["visible", "hidden"]) : "scroll",
      scroll:
        direction === "none"
          ? undefined
          : {
              direction,
              snap: element.flag("snap"),
              pageMode: element.flag("pageMode") ?? (layout === "pagination" || undefined),
            },
      items: this.readItems(element, item),
    };
    child.list = list;
    if (child.name && item) this.classes[child.name] = `ListOf<"${this.fullAddress(item)}">`;
    // An explicit shows beats the number of items written in the XML. With neither, the count is
    // 0, and a column list without a height can then fail the check in put.
    const shows = element.number("shows") ?? list.items?.length ?? 0;
    this.put(element, child, surroundings, sizeToShow(shows, itemSize, list));
  }

  private readItems(element: Element, item?: string): ListData["items"] {
    const items = element.children
      .filter(({ name }) => name === "item")
      .map((entry) => {
        const src = entry.text("src") ?? item ?? entry.fail('an <item> needs src="…", or its list item="…"');
        // src is stored only if the entry names one, but the start pages are checked against
        // whichever component applies.
        const data = {
          src: entry.attributes.src && this.screens.itemIn(this.packageName, src),
          name: entry.text("name"),
          title: this.text(entry, "text"),
          icon: this.icon(entry, "icon"),
          pages: readStartPages(entry, this.component(entry, src).data),
        };
        entry.finish();
        return data;
      });
    // undefined keeps an empty array out of the data.
    return items.length > 0 ? items : undefined;
  }

  /**
   * Reads the attributes shared by pictures, texts, shapes, lists and components, and claims the
   * name. The zero position and size are replaced in finishChild.
   */
  private common(element: Element, type: ChildData["type"]): ChildData {
    const name = element.text("name") ?? "";
    if (name !== "") {
      if (name in this.classes) element.fail(`two elements here are named "${name}"`);
      this.classes[name] = CLASS_OF_TYPE[type];
    }
    return {
      type,
      name,
      xy: [0, 0],
      size: [0, 0],
      pivot: element.numbers("pivot", 2) as ChildData["pivot"],
      anchor: element.flag("anchor"),
      scale: element.numbers("scale", 2) as ChildData["scale"],
      rotation: element.number("rotation"),
      alpha: element.number("alpha"),
      touchable: element.flag("touchable"),
      grayed: element.flag("grayed"),
      tooltips: element.text("marker"),
    };
  }

  /**
   * Completes the reading of an element. Its box is placed and its visibility and when elements
   * are parsed at once, so mistakes there show up before the layout; size checks and gears wait
   * for the callback. Returns the box for callers that add a measure function or contents.
   */
  private put(
    element: Element,
    child: ChildData,
    surroundings: Surroundings,
    natural: Parameters<Box["place"]>[1],
  ) {
    const box = surroundings.box.place(element, natural);
    const visible = this.visibility(element);
    Object.assign(child, visible.child);
    const whens = readWhens(element, this.controllers, this.text, this.icon);
    this.add(element, child, { ...surroundings, box }, (rect) => {
      // The check for "fill" comes first, so a list with an empty "fill" gets that message rather
      // than the one about invisible lists.
      for (const side of ["width", "height"] as const)
        if (element.attributes[side] === "fill" && rect[side] <= 0)
          element.fail(`${side}="fill" has no space: give the element that contains it a ${side}`);
        else if (child.type === "list" && rect[side] <= 0 && element.attributes[side] !== "0")
          element.fail(
            `this list would be invisible: give it a ${side}, or shows="5" to make room for 5 items, or ${side}="0" if the code sets its size`,
          );
      // Images and loaders with scaleFree take on the shape of their rectangle; other scalings
      // aren't checked.
      if (child.type === "image" || child.loader?.fill === "scaleFree") this.checkProportions(element, rect);
      // The second argument holds the appearance on all other pages, from the first source that
      // applies: a text's colour, then a shape's fill, then the colour of a picture.
      return [
        ...visible.gears,
        ...whens(rect, {
          text: child.text?.text ?? child.title,
          color: child.text?.color ?? child.graph?.fill ?? child.color,
          fontSize: child.text?.size,
          icon: child.icon ?? child.src,
        }),
      ];
    });
    return box;
  }

  /**
   * Skipped if stretching is allowed, if keeps is set or if the component's size was only assumed,
   * since the rectangle then says little about the real one.
   */
  private checkProportions(element: Element, { width, height }: Rect) {
    const { mayStretch, keeps } = element.attributes;
    if (mayStretch === "true" || keeps || !this.isSized) return;
    // The children are included because a when element may give a loader another picture.
    for (const { attributes } of [element, ...element.children]) {
      const picture = this.screens.pictureOf(attributes.src);
      if (!picture || picture.slice || !isSquashed(picture, { width, height })) continue;
      element.fail(
        `"${attributes.src}" is ${picture.width} x ${picture.height} and would be distorted to ${width} x ${height}: keep its proportions, or add mayStretch="true" if nobody would notice`,
      );
    }
  }

  /**
   * All entries of placed are made here, so group membership and relations are decided in one
   * place.
   */
  private add(
    element: Element | undefined,
    child: ChildData,
    { box, group, after }: Surroundings,
    finish: Placed["finish"] = () => [],
  ) {
    // Other elements claim their name in common, which containers don't pass through.
    if (element && child.type === "group" && child.name) {
      if (child.name in this.classes) element.fail(`two elements here are named "${child.name}"`);
      this.classes[child.name] = "UIGroup";
    }
    if (group !== undefined) child.group = group;
    // follows="title:left-right,top-top" becomes the target "title" with the sides "left-right"
    // and "top-top". It wins over an earlier text in the row.
    const follows = element?.text("follows")?.split(":");
    if (follows) child.relations = [{ target: follows[0], sides: (follows[1] ?? "").split(",") }];
    else if (after) child.relations = [{ target: after, sides: ["left-right"] }];
    // isPushed marks relations that come from the row alone, so that finishChild still adds
    // vertical ones. An explicit follows gets no others.
    this.placed.push({ box, child, finish, isPushed: !follows && after !== undefined });
  }

  /** Such as `visible="false"` or `visible="state:open,locked"`. */
  private visibility(element: Element) {
    // A plain true or false is a fixed state; anything else names controller pages and becomes a
    // gear for each part. visible is undefined in that case, so callers have to look at the gears
    // too.
    const text = element.attributes.visible;
    if (text === undefined || text === "true" || text === "false")
      return {
        visible: element.flag("visible"),
        child: text === "false" ? { visible: false } : {},
        gears: [],
      };
    const gears = readPages(element, "visible", this.controllers).map(
      ({ controller, pages }): GearData => ({ kind: "visible", controller, pages }),
    );
    return { visible: undefined, child: {}, gears };
  }

  /**
   * "Coin" in package "shop" becomes "shop/Coin"; an address with a slash already names its
   * package.
   */
  private fullAddress(address: string) {
    return address.includes("/") ? address : `${this.packageName}/${address}`;
  }

  /**
   * Fails with a suggestion instead of returning nothing, so callers can use the result directly.
   */
  private component(element: Element, address: string) {
    return (
      this.screens.compile(this.packageName, address) ??
      element.fail(
        `there is no component "${address}"${didYouMean(address, this.screens.addresses(this.packageName))}`,
      )
    );
  }

  /**
   * An arrow function, like icon, because readWhens receives both as bare callbacks and a method
   * would lose its this. A missing attribute stays undefined, which lets callers fall back or
   * leave it out.
   */
  private readonly text = (element: Element, attribute: string) => {
    const text = element.text(attribute);
    return text === undefined ? undefined : this.screens.textOf(element, text);
  };

  /** For loaders and icons, which need a URL. */
  private readonly icon = (element: Element, attribute: string) => {
    // An empty name is passed on rather than looked up, so a when element can clear an icon.
    const name = element.text(attribute);
    if (name === undefined || name === "") return name;
    return this.screens.iconAddress(this.packageName, name) ?? this.noPicture(element, name);
  };

  /**
   * Returns never, so it can stand after ?? without widening the type.
   */
  private noPicture(element: Element, name: string): never {
    return element.fail(`there is no picture "${name}"${didYouMean(name, this.screens.pictureNames)}`);
  }
}

/** These XML elements describe the element that contains them. */
const NOT_SHOWN = new Set(["controller", "transition", "when", "item"]);

/**
 * Must come after the class, whose prototype is read as soon as the module loads. The readers
 * can't be private, because they are reached from outside the class here.
 */
const READERS: Record<
  string,
  (this: ComponentCompiler, element: Element, surroundings: Surroundings) => void
> = {
  row: ComponentCompiler.prototype.readContainer,
  column: ComponentCompiler.prototype.readContainer,
  space: ComponentCompiler.prototype.readSpace,
  image: ComponentCompiler.prototype.readImage,
  loader: ComponentCompiler.prototype.readLoader,
  rect: ComponentCompiler.prototype.readGraph,
  ellipse: ComponentCompiler.prototype.readGraph,
  text: ComponentCompiler.prototype.readTextElement,
  rich: ComponentCompiler.prototype.readTextElement,
  input: ComponentCompiler.prototype.readTextElement,
  use(element, surroundings) {
    this.readUse(element, surroundings);
  },
  button: ComponentCompiler.prototype.readButton,
  component: ComponentCompiler.prototype.readInline,
  list: ComponentCompiler.prototype.readList,
};

/**
 * Room for count items in the given layout. Three items of height 100 in a column with a gap of 16
 * need 3 * 100 + 2 * 16 = 332.
 */
function sizeToShow(count: number, [width, height]: number[], { layout, gap = [0, 0], perLine }: ListData) {
  // At least 1, as count is divided by it. Ten items with perLine 4 make ceil(10 / 4) = 3 rows.
  const across = Math.max(1, perLine ?? 1);
  const [columns, rows] =
    layout === "column" ? [1, count] : layout === "row" ? [count, 1] : [across, Math.ceil(count / across)];
  const room = (items: number, size: number, space: number) =>
    items > 0 ? items * size + (items - 1) * space : 0;
  // These lists take the width they are given, so none is calculated. For a flowRow without
  // perLine the number per line depends on that width, and its height is counted with one item per
  // line.
  const takesWidth =
    layout === "column" ||
    layout === "pagination" ||
    (layout === "row" && count === 0) ||
    (layout === "flowRow" && !perLine);
  return {
    width: takesWidth ? undefined : room(columns, width, gap[0]),
    height: room(rows, height, gap[1]),
    stretch: takesWidth ? ("width" as const) : undefined,
  };
}

/**
 * The order matters: the pivot is settled first because xy depends on it, and xy before the gears,
 * whose positions must use the same reference point.
 */
function finishChild(
  { child, finish, isPushed }: Placed,
  rect: Rect,
  growth: ReturnType<typeof growthOf>,
): ChildData {
  const whole = (value: number) => Math.round(value);
  const own = { x: whole(rect.x), y: whole(rect.y), width: whole(rect.width), height: whole(rect.height) };
  child.size = [own.width, own.height];
  // A text that grows in both directions keeps its place at the edge or centre to which it is attached.
  if (child.text?.autoSize === "both" && !child.pivot && growth.width === 0 && growth.x > 0) {
    // growth.x is 1 for a text at the right edge and 0.5 for a centred one, so the text grows to
    // the left or to both sides.
    child.pivot = [growth.x, 0];
    child.anchor = true;
  }
  // Without anchor, xy is the top left corner. With it, an x of 100, a width of 200 and a pivot of
  // 0.5 give 200.
  const [pivotX, pivotY] = child.anchor ? (child.pivot ?? [0, 0]) : [0, 0];
  child.xy = [whole(rect.x + pivotX * rect.width), whole(rect.y + pivotY * rect.height)];
  const gears = finish({ ...own, x: child.xy[0], y: child.xy[1] });
  if (gears.length > 0) child.gears = gears;
  // A group doesn't react when the component grows, because its members do, and would move twice. An element that is
  // attached to another one moves with that one. An element that a text in its row pushes aside reacts only vertically.
  const ofWhole = isPushed ? { ...growth, x: 0, width: 0 } : growth;
  const follows = child.type === "group" || (child.relations && !isPushed) ? [] : relationsOf(ofWhole);
  // Relations found while reading come first, then those derived from the growth.
  const relations = [...(child.relations ?? []), ...follows];
  if (relations.length > 0) child.relations = relations;
  // Waits until here, because the measure function and the base of the gears use the text as it
  // was read.
  if (child.text) child.text = trimmed(child.text);
  return child;
}

const trimmed = (text: TextData): TextData => (text.text === "" ? { ...text, text: undefined } : text);
