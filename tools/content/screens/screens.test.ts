/*
 * Compiles small XML screens with `ScreenSet` and compares the resulting package data, or the
 * reported mistakes, with values that follow from the XML. `screensOf` puts the source into the
 * package Bag beside a shared package with a frame and a button, and `componentOf` builds on it
 * for tests of a single view. The Divider test goes on to create a live object from the data and
 * resizes it. Expected positions rest on the sizes in the shared frame and on the default gap of
 * 16.
 */
import { expect, test } from "vitest";
import { pictures } from "../../../sandbox/art/sharedPictures";
import { createObject, type UIComponent, UIPackage } from "../../../src/uikit";
import type { ChildData, ComponentData } from "../../../src/uikit/packageFormat";
import { MistakeCollector } from "../Mistake";
import { mistakesIn } from "../testSources";
import { ScreenSet } from "./ScreenSet";

const texts = new Map([["bag_title", "背包"]]);

function screensOf(source: string, mistakes = new MistakeCollector()) {
  // `content` keeps 40 free at each side, 60 above and 20 below, so this frame has a width of 520
  // for its children. Its use of "popup" also brings that picture into the shared package, which
  // the test of `<pictures first>` relies on.
  const frames = `<component name="Frame" role="label" size="600 300" content="40 60 40 20"><image src="popup" fill="true"/></component>
    <component name="ButtonPrimary" role="button" size="240 80"><text name="title" fill="true"/></component>`;
  const files = [
    { packageName: "UIPublic", file: "frames.xml", source: `<screens>${frames}</screens>` },
    { packageName: "Bag", file: "bag.xml", source },
  ];
  const screens = new ScreenSet(files, pictures, texts, mistakes);
  screens.compileAll();
  return screens.packages();
}

function componentOf(source: string) {
  const mistakes = new MistakeCollector();
  const component = screensOf(source, mistakes).get("Bag")?.data.items.BagView as ComponentData;
  // Checked before the component is handed out, so that a mistake in a test's XML shows up here
  // and not as a puzzling difference in the data.
  mistakes.check();
  const child = (name: string): ChildData => component.children.find((one) => one.name === name)!;
  return { component, child };
}

test("on another screen size, elements keep to the edges and centres that they are attached to", () => {
  const { child } = componentOf(`
    <component name="BagView" size="720 1280">
      <rect name="whole" fill="true"/>
      <rect name="middle" center="true" size="200 100"/>
      <rect name="corner" right="10" bottom="20" size="64 64"/>
      <rect name="bar" left="12" right="12" top="8" height="40"/>
      <rect name="head" size="720 100"/>
      <rect name="rest" width="fill" height="fill"/>
    </component>`);
  const place = (name: string) => [child(name).xy, child(name).size, child(name).relations?.[0].sides];
  expect(place("whole")).toEqual([
    [0, 0],
    [720, 1280],
    ["width-width", "height-height"],
  ]);
  // (720 - 200) / 2 = 260 and (1280 - 100) / 2 = 590. A centred element moves by half of the
  // component's growth, a share of 0.5.
  expect(place("middle")).toEqual([
    [260, 590],
    [200, 100],
    ["center-center", "middle-middle"],
  ]);
  expect(place("corner")).toEqual([
    [646, 1196],
    [64, 64],
    ["right-right", "bottom-bottom"],
  ]);
  // The width is 720 - 12 - 12 = 696. With a fixed top and height, the shares along y are 0, and
  // `alongAxis` gives no side for them.
  expect(place("bar")).toEqual([[12, 8], [696, 40], ["width-width"]]);
  // Elements with a position of their own take no part in the column: "rest" begins below "head"
  // at 100 + 16 and gets the remaining 1280 - 116 = 1164.
  expect(place("rest")).toEqual([
    [0, 116],
    [720, 1164],
    ["width-width", "height-height"],
  ]);
});

test("elements that a growing text moves along its row stay at the bottom edge like the text", () => {
  const { child } = componentOf(`
    <component name="BagView" size="720 1280">
      <row center="x" bottom="20">
        <text name="count" text="bag_title"/>
        <rect name="coin" size="64 64"/>
      </row>
    </component>`);
  // Along x, the coin's left edge follows the right edge of the text, whose width can change.
  // Along y it follows the component, since a wider text says nothing about the bottom edge.
  expect(child("coin").relations).toEqual([
    { target: "count", sides: ["left-right"] },
    { target: "", sides: ["bottom-bottom"] },
  ]);
});

test("children of a frame are laid out in its free area, and the frame grows with them", () => {
  const { component, child } = componentOf(`
    <component name="BagView" size="720 1280">
      <use name="frame" src="UIPublic/Frame" center="true" text="bag_title">
        <rect name="first" size="100 200"/>
        <row name="buttons" width="fill" align="spread">
          <button name="btn_sell" text="出售"/>
          <button name="btn_use" text="使用"/>
        </row>
      </use>
    </component>`);
  // 376 is the sum of 60 above the content, 200 for the element "first", a gap of 16, 80 for the buttons, and 20 below.
  expect(child("frame")).toMatchObject({ size: [600, 376], title: "背包", xy: [60, 452] });
  // Children have coordinates of the component, not of the frame. With the frame at 60, 452, the
  // element is centred at 60 + 300 - 50 = 310 and starts at 452 + 60 = 512.
  expect(child("first").xy).toEqual([310, 512]);
  // The row begins at 512 + 200 + 16 = 728. `align="spread"` puts the buttons at the two ends of
  // the free area: 60 + 40 = 100 and 660 - 40 - 240 = 380.
  expect([child("btn_sell").xy, child("btn_use").xy]).toEqual([
    [100, 728],
    [380, 728],
  ]);
  // `group` is an index into the component's flat list of children, so it depends on their order.
  expect(component.children[child("btn_use").group!].name).toBe("buttons");
  // On a taller screen the buttons move with the centred frame around them. Their row has no relations of its own, or
  // they would move twice.
  expect(child("btn_use").relations?.[0].sides).toContain("middle-middle");
  expect(child("buttons").relations).toBeUndefined();
});

test("a component without a size is laid out again for each size at which it is used", () => {
  const { data } = screensOf(`
    <component name="Divider" size="600 32">
      <row fill="true" gap="10">
        <rect name="before" width="fill" height="2"/>
        <rect name="title" size="100 32"/>
        <rect name="behind" width="fill" height="2"/>
      </row>
      <component name="shade" fill="true"><rect name="edged" left="4" right="4" fill="y"/></component>
    </component>`).get("Bag")!;
  UIPackage.add(data, []);
  const divider = createObject("Bag", "Divider") as UIComponent;
  const across = (name: string) => {
    const { x, width } = divider.getChild(name)!;
    return [x, x + width];
  };
  // One width is below the designed 600 and one above it. Both are set on the same object, so the
  // second layout starts from the result of the first.
  for (const width of [300, 900]) {
    divider.setSize(width, 32);
    // The title keeps its width of 100 in the middle. At 300 it spans 100 to 200, and the gaps of
    // 10 leave 0 to 90 and 210 to 300 for the lines.
    const [left, right] = [width / 2 - 50, width / 2 + 50];
    expect(["before", "title", "behind", "shade.edged"].map(across)).toEqual([
      [0, left - 10],
      [left, right],
      [right + 10, width],
      [4, width - 4],
    ]);
  }
});

test("a text that is higher than its component keeps its height and doesn't grow with it", () => {
  const { child } = componentOf(`
    <component name="BagView" size="300 20">
      <text name="fixed" size="160 64" left="0" top="-7"/>
      <text name="measured" text="bag_title" letters="40" fill="x" top="0"/>
    </component>`);
  const sizes = ["fixed", "measured"].map((name) => [child(name).size[1], child(name).relations?.[0].sides]);
  // One line of letters of size 40 is 52 high by `lineHeightOf`, far more than the component's 20.
  // The matcher only asks for more than 40, so the exact line height may change. Neither text has
  // a side for its height.
  expect(sizes).toEqual([
    [64, undefined],
    [expect.toSatisfy((height: number) => height > 40), ["width-width"]],
  ]);
});

test("pages change the appearance of elements", () => {
  const { child } = componentOf(`
    <component name="BagView" size="720 1280">
      <controller name="state" pages="open locked full"/>
      <text name="txt" text="bag_title" color="good" center="true" visible="state:open,locked">
        <when state="locked" text="未开启" color="bad" shift="0 10"/>
      </text>
      <rect name="ground" color="#543A5E" size="9"><when state="full" color="#7A5078"/></rect>
    </component>`);
  const { gears = [], xy } = child("txt");
  // The order of the gears counts here. `values` holds just the pages with a change, so the others
  // fall under `base`, and the shift "0 10" is added to the designed position.
  expect(gears).toEqual([
    { controller: "state", kind: "visible", pages: ["open", "locked"] },
    { controller: "state", kind: "xy", base: xy, values: { locked: [xy[0], xy[1] + 10] } },
    { controller: "state", kind: "color", base: "#22683A", values: { locked: "#B02C1C" } },
    { controller: "state", kind: "text", base: "背包", values: { locked: "未开启" } },
  ]);
  expect(child("ground").gears).toEqual([
    { controller: "state", kind: "color", base: "#543A5E", values: { full: "#7A5078" } },
  ]);
});

test("an element keeps its own attributes where a page doesn't change them", () => {
  const { child } = componentOf(`
    <component name="BagView" size="720 1280">
      <controller name="state" pages="open locked"/>
      <rect name="shade" size="9" alpha="0.2" touchable="false"><when state="locked" grayed="true"/></rect>
    </component>`);
  // The value for a page is complete in itself: "locked" repeats the element's alpha of 0.2 beside
  // its own `grayed`. `touchable`, which no page changes, stays out of the gear.
  expect(child("shade").gears).toEqual([
    {
      controller: "state",
      kind: "look",
      base: { alpha: 0.2 },
      values: { locked: { alpha: 0.2, grayed: true } },
    },
  ]);
});

test("each package has its own copy of a picture, unless a shared package uses it too and no code refers to it by name", () => {
  const mistakes = new MistakeCollector();
  const view = (...names: string[]) =>
    `<component name="View" size="9 9">${names.map((name) => `<image src="${name}"/>`).join("")}</component>`;
  const files = Object.entries({
    Bag: `<screens><pictures names="card"/>${view("card", "icon_bag")}</screens>`,
    Mail: view("card", "icon_bag"),
    UIPublic: view("card"),
  }).map(([packageName, source]) => ({ packageName, file: `${packageName}.xml`, source }));
  const screens = new ScreenSet(files, pictures, texts, mistakes);
  screens.compileAll();
  mistakes.check();
  const packages = screens.packages();
  // Bag keeps its own "card" because `<pictures names>` lists it, while Mail relies on the one in
  // UIPublic. "icon_bag" is in both Bag and Mail, since UIPublic doesn't use it.
  expect(Object.fromEntries([...packages].map(([name, { pictures }]) => [name, pictures]))).toEqual({
    Bag: ["card", "icon_bag"],
    Mail: ["icon_bag"],
    UIPublic: ["card"],
  });
  expect((packages.get("Mail")!.data.items.View as ComponentData).children.map(({ src }) => src)).toEqual([
    "UIPublic/card",
    "icon_bag",
  ]);
});

test.each([
  ["unknown element", "<buton/>", 'there is no <buton>; did you mean "button"?'],
  ["unknown attribute", '<text txt="a"/>', '<text> has no attribute "txt"; did you mean "text"?'],
  ["missing picture", '<image src="crad"/>', 'there is no picture "crad"; did you mean "card"?'],
  ["missing component", '<use src="UIPublic/Fame"/>', 'there is no component "UIPublic/Fame"'],
  ["missing text", '<text text="bag_titel"/>', 'no text has the key "bag_titel"; did you mean "bag_title"?'],
  ["a name used twice", '<rect name="a"/><rect name="a"/>', 'two elements here are named "a"'],
  ["missing page", '<rect visible="state:shut"/>', 'the controller "state" has no page "shut", only open'],
  ["a component inside itself", '<use src="BagView"/>', '"Bag/BagView" contains itself'],
  ["invalid XML", "<rect>", "unexpected close tag"],
  [
    "a button that can't be tapped",
    '<component name="lock" role="button" size="9 9" opaque="false"/>',
    'a button with opaque="false" only reacts to taps on',
  ],
  [
    "a picture with distorted proportions",
    '<image src="padlock" size="48 48"/>',
    '"padlock" is 26 x 32 and would be distorted to 48 x 48',
  ],
  [
    "a height in addition to top and bottom",
    '<rect size="4 4" top="0" bottom="0"/>',
    "top and bottom already give the height",
  ],
  [
    "a list that fills a frame without a height",
    '<use src="UIPublic/Frame" center="true"><list height="fill"/></use>',
    'height="fill" has no space: give the element that contains it a height',
  ],
  [
    "a list without a size",
    '<list layout="row" left="8"><component size="4 4"/></list>',
    "this list would be invisible: give it a width",
  ],
])("%s is refused, and the error names the line", (_case, content, advice) => {
  const source = `<component name="BagView" size="9 9">\n<controller name="state" pages="open"/>\n${content}\n</component>`;
  const [first] = mistakesIn((mistakes) => screensOf(source, mistakes));
  expect(first).toMatch(/^bag\.xml:[134] /);
  expect(first).toContain(advice);
});

test("`<pictures first>` may only list pictures in the package's own atlas, not in a shared one", () => {
  const source = `<screens>
    <pictures first="badge popup"/>
    <component name="BagView" size="9 9"><image src="badge"/><image src="popup"/></component>
  </screens>`;
  expect(mistakesIn((mistakes) => screensOf(source, mistakes))).toEqual([
    `bag.xml:2  "popup" isn't in the atlas of the package Bag`,
  ]);
});

test("an error in a component is reported once, however many screens use it", () => {
  const source = `<screens>
    <component name="Row" size="9 9"><buton/></component>
    <component name="BagView" size="9 9"><list item="Row"/><use src="Row"/></component>
    <component name="SellView" size="9 9"><list item="Row"/></component>
  </screens>`;
  // Row is used three times, twice in BagView and once in SellView. The exact count would fail if
  // each use reported `<buton>` again.
  expect(mistakesIn((mistakes) => screensOf(source, mistakes))).toHaveLength(1);
});
