/*
 * Checks how chat text becomes markup and links. The tests turn text into markup with
 * `readChatText`, and most parse the result again through `seen`, so that they compare what a
 * reader would see. They cover text typed by players, emojis, mentions, links in server texts and
 * shortening.
 */
import { expect, test } from "vitest";
import { parseMarkup } from "#uikit";
import { playing } from "../../../../../tests/client";
import { defaultStyle } from "../../../../engine/text/Label";
import { cutChatText } from "../../Utils/typedTextRules";
import { type ChatSource, readChatText } from "./chatMarkup";

playing("fresh");

/** Words, pictures as their URL, and links with their target. */
function seen(text: string, source?: ChatSource) {
  const { markup, links } = readChatText(text, source);
  return parseMarkup(markup, defaultStyle, { elements: true }).map(({ text, image, link }) => {
    if (image) return image.src;
    // Link targets are numbered from 1 in the markup, so link 1 is `links[0]`.
    return link === undefined ? text : { [text]: links[Number(link) - 1] };
  });
}

test.each([
  "<img src='https://example.org/x.png'>",
  "{/101' width=2000 height=2000 x='}",
  "{/999} {/12",
  "<a href='1'>free</a> [size=90]big[/size] \\[b]",
  "&lt;MsgObj&gt;ITEM,3,1,1&lt;/MsgObj&gt;",
  "<MsgObj>MODULE,1,shop</MsgObj>",
  "<MsgObj>PLAYER,1</MsgObj>",
  "<MsgObj>constructor</MsgObj>",
  "<MsgObj>ITEM,3,1001,1",
])("a player's text is shown as written: %s", (text) => {
  // The source has an entity but no `contentId`, so even a well-formed PLAYER tag must stay plain
  // text.
  expect(seen(text, { entitys: [{ playerId: 1, serverId: 1, name: "x" }] })).toEqual([text]);
});

test("emojis are shown within the text, and players can mention others", () => {
  // The mention's name looks like markup but must come out literally, and without a link.
  expect(seen("a{/101}b{/301}<MsgObj>ATOTHER,7_1,[b]</MsgObj>")).toEqual([
    ...["a", "ui://Chat/101", "b", "ui://Chat/301", "@[b]"],
  ]);
  expect(readChatText("{/101}{/301}").markup).toBe(
    "<img src='ui://Chat/101' offset=-3/><img src='ui://Chat/301' offset=35/>",
  );
  const mention = "<MsgObj>ATOTHER,7_1,b</MsgObj>";
  // The small size applies to the emoji only: the mention's markup is the same as without the
  // option.
  expect(readChatText(`{/101}${mention}`, {}, { hasSmallEmojis: true }).markup).toBe(
    `<img src='ui://Chat/101' width=30 height=30 offset=-3/>${readChatText(mention).markup}`,
  );
});

test("invisible characters and piled-up accents, which hide the lines above, are removed", () => {
  // Of 40 accents two remain, while the direction override and the control character disappear.
  expect(seen(`e${"\u0301".repeat(40)}\u202Eabc\u0007`)).toEqual(["e\u0301\u0301abc"]);
});

test("the server's texts can link to items and players, whatever their names contain", () => {
  const entitys = [{ playerId: 7, serverId: 2, name: "[b]<i>", level: 3 }];
  const items = [
    { type: 2, code: 1, amount: 1 },
    { type: 2, code: 2, amount: 20 },
  ];
  const text =
    "<MsgObj>PLAYER,1</MsgObj>得到<MsgObj>ITEMLIST</MsgObj><MsgObj>PLAYER,3</MsgObj><MsgObj>MODULE,5,看</MsgObj>";
  // PLAYER,1 becomes the linked name and PLAYER,3 adds nothing. Amounts follow their item outside
  // the link, with a separator between items but not after the last.
  expect(seen(text, { contentId: 1, entitys, items })).toEqual([
    { "[[b]<i>]": { type: "PLAYER", nameStr: "[b]<i>", playerId: 7, serverId: 2, level: 3 } },
    "得到",
    { "[金币]": { type: "ITEMLIST", itemType: 2, itemCode: 1, amount: 1 } },
    "X1、",
    { "[元宝]": { type: "ITEMLIST", itemType: 2, itemCode: 2, amount: 20 } },
    "X20",
    { "[看]": { type: "MODULE", moduleId: 5 } },
  ]);
});

test("shortening a text never cuts through an emoji", () => {
  // An emoji counts as one character: eight characters and the emoji make 9, which just fits. A
  // tenth is replaced by dots.
  expect(cutChatText("一二三四五六七八{/101}", 9)).toBe("一二三四五六七八{/101}");
  expect(cutChatText("一二三四五六七八{/101}十", 9)).toBe("一二三四五六七八{/101}...");
});
