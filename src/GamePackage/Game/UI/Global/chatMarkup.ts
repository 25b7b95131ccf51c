/*
 * Turns a chat text as sent into markup, plus the list of targets that its links stand for.
 * `readChatText` goes from mark to mark, escapes the stretches between them and hands emojis to
 * `emojiMarkup` and link codes to `linkMarkup`, which picks a handler from `kinds` by the code's
 * first part. The handlers share one `Reading`, whose `link` adds a target to the list and writes
 * its number into the markup. Two results differ on purpose: undefined from either function leaves
 * the mark readable as typed, while an empty string hides it.
 */
import { escapeMarkup, type UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { ChatObjType } from "../../Consts/ChatObjType";
import { ColorUtil } from "../../Utils/ColorUtil";
import { GMethodUtil } from "../../Utils/GMethodUtil";
import { CHAT_MARKS, removeUntypable } from "../../Utils/typedTextRules";

/**
 * Which fields are set depends on `type`; a COLOR link has none at all, not even a type, but still
 * takes a number in the list.
 */
export interface ChatLink {
  type?: ChatObjType;
  itemType?: number;
  itemCode?: number;
  amount?: number;
  /** The text that the player has tapped. */
  view?: UIObject;
  playerId?: number;
  serverId?: number;
  playerName?: string;
  /**
   * Set instead of `playerName` when the player was found in the message's `entitys`.
   */
  nameStr?: string;
  level?: number;
  moduleId?: number;
  uid?: string;
}

/** The message that a text belongs to, with the items and players that it names. */
export type ChatSource = Pick<Records["ChatMessage"], "contentId" | "items" | "entitys">;

export interface ChatTextStyle {
  /** 1 for light text, as on the home screen: mentions are then white instead of blue. */
  colorType?: number;
  /** For single lines and system messages. */
  hasSmallEmojis?: boolean;
}

interface Reading {
  source: ChatSource;
  colorType: number;
  /** Returns markup. */
  link(target: ChatLink, label: string): string;
}

type ItemEntry = Records["ChatItem"];

/** Qualities whose colours are used; `OTHERS` for divinations and, by default, modules. */
const [PLAYERS, OTHERS] = [3, 7];
const AMOUNT_COLOR = "#119717";
const MODULE_COLOR = "#ffa443";
const MENTION_COLORS = ["#3987C7", "#FFFFFF"];
const FIRST_STICKER = 300;

/** In the server's texts, kinds that aren't listed show nothing. The arguments are untrusted text. */
const kinds: { [Kind in ChatObjType]?: (args: string[], reading: Reading) => string | undefined } = {
  // The amount has gone through `Number`, so it needs no escaping. The name is looked up before
  // `link` is called, so an item without one leaves no unused target in the list.
  ITEM([itemType, itemCode, amount], { link }) {
    const entry = { type: Number(itemType), code: Number(itemCode), amount: Number(amount) };
    const name = itemName(entry);
    if (!name) return;
    return link(itemLink(ChatObjType.ITEM, entry), name) + inColor(`X${entry.amount}`, AMOUNT_COLOR);
  },
  // The items come from the message, not from the arguments. Nameless ones become an empty array,
  // which `flatMap` drops, so three items of which one has no name give two links and a single
  // separator.
  ITEMLIST(_args, { source, link }) {
    const itemLinks = source.items?.flatMap((entry) => {
      const name = itemName(entry);
      return name ? `${link(itemLink(ChatObjType.ITEMLIST, entry), name)}X${entry.amount}` : [];
    });
    return itemLinks?.join(DynamicConfigData.Desc.descAuto357);
  },
  // The first argument has two meanings: without `entitys` it is the player's ID, otherwise a
  // position in that list counted from 1, so "1" reads `entitys[0]`. A position outside the list
  // shows nothing.
  PLAYER([first, server, name], { source, link }) {
    const type = ChatObjType.PLAYER;
    if (!source.entitys) {
      const target = { type, playerId: Number(first), serverId: Number(server), playerName: name };
      return name && link(target, inBrackets(name, PLAYERS));
    }
    const named = source.entitys[Number(first) - 1];
    if (!named) return;
    const { playerId, serverId, level } = named;
    return link({ type, nameStr: named.name, playerId, serverId, level }, inBrackets(named.name, PLAYERS));
  },
  GUILD([code, uid], { link }) {
    const name = ItemConfiger.getItemNameByCode(code);
    return link({ type: ChatObjType.GUILD, itemCode: Number(code), uid }, escapeChatText(name));
  },
  DIVINATION([player, server, name = "**"], { link }) {
    const target = { type: ChatObjType.DIVINATION, playerId: Number(player), serverId: Number(server) };
    return link(target, inBrackets(name, OTHERS));
  },
  MOUDLEOPEN([key], { link }) {
    const row = DynamicConfigData.t_ChannelDiscern[key];
    if (!row) return;
    const target = { type: ChatObjType.MOUDLEOPEN, moduleId: row.moduleId };
    return link(target, inColor(escapeChatText(row.name), MODULE_COLOR));
  },
  COLOR([key], { link }) {
    const row = DynamicConfigData.t_ChatColor[key];
    return row && link({}, escapeChatText(row.name));
  },
  // Coloured text without a link. A `colorType` without an entry, such as 2, falls back to the
  // first colour.
  ATOTHER([, name = ""], { colorType }) {
    return inColor(escapeChatText(`@${name}`), MENTION_COLORS[colorType] ?? MENTION_COLORS[0]);
  },
  SERCERSTR: ([text = ""]) => escapeChatText(text),
  MODULE([module, label = "", color = ""], { link }) {
    const text = escapeChatText(GMethodUtil.formatBracketsStr(label));
    // The colour is an argument too, so just "#" and six hex digits are accepted: "#12abEF"
    // passes, "#fff" gets the default.
    const shade = /^#[\da-f]{6}$/i.test(color) ? color : ColorUtil.getItemColorStr(OTHERS)!;
    return link({ type: ChatObjType.MODULE, moduleId: Number(module) }, inColor(text, shade));
  },
};

/**
 * `text` is as it was sent: everything except its links and emojis is escaped. Players can only mention others; links
 * are only allowed in the server's texts, which have a `contentId`. In the markup, a link is its number in the returned
 * list, counted from 1.
 */
export function readChatText(text: string, source: ChatSource = {}, style: ChatTextStyle = {}) {
  const { colorType = 0, hasSmallEmojis } = style;
  const links: ChatLink[] = [];
  // `push` returns the new length, so the first link is numbered 1 and its target is at index 0.
  const link = (target: ChatLink, label: string) => `<a href='${links.push(target)}'>${label}</a>`;
  const reading = { source, colorType, link };
  let markup = "";
  let end = 0;
  for (const match of text.matchAll(CHAT_MARKS)) {
    const [mark, emoji, linkCode] = match;
    markup += escapeChatText(text.slice(end, match.index));
    end = match.index + mark.length;
    // With `||` instead of `??`, links that are meant to show nothing would appear as raw codes.
    markup +=
      (emoji ? emojiMarkup(emoji, hasSmallEmojis) : linkMarkup(linkCode, reading)) ?? escapeChatText(mark);
  }
  return { markup: markup + escapeChatText(text.slice(end)), links };
}

/**
 * Escaping comes last, so that nothing alters the text afterwards.
 */
const escapeChatText = (text: string) => escapeMarkup(removeUntypable(text));

function emojiMarkup(emoji: string, isSmall = false) {
  // The emoji goes into the image address unescaped, so it must first match an `emojiRes` in the
  // table, compared as text.
  const isKnown = Object.values(DynamicConfigData.t_Emoji).some((set) =>
    Object.values(set).some(({ emojiRes }) => String(emojiRes) === emoji),
  );
  if (!isKnown) return;
  const size = isSmall ? " width=30 height=30" : "";
  return `<img src='ui://Chat/${emoji}'${size} offset=${Number(emoji) >= FIRST_STICKER ? 35 : -3}/>`;
}

function linkMarkup(linkCode: string, reading: Reading) {
  const [kind, ...args] = linkCode.split(",");
  const isAllowed = reading.source.contentId || kind === ChatObjType.ATOTHER;
  if (!isAllowed) return;
  // "ITEM,1,5,20" calls `ITEM` with "1", "5" and "20". `hasOwn` keeps a kind such as "toString"
  // from reaching a method that every object inherits.
  return (Object.hasOwn(kinds, kind) && kinds[kind as ChatObjType]?.(args, reading)) || "";
}

const inColor = (text: string, color: string) => ColorUtil.formatColorString(text, color);

/**
 * Returns markup: the name is escaped before the colour is put around it, as the colour's own
 * markup must survive.
 */
function inBrackets(name: string, quality: number) {
  return inColor(escapeChatText(GMethodUtil.formatBracketsStr(name)), ColorUtil.getItemColorStr(quality)!);
}

const itemLink = (type: ChatObjType, entry: ItemEntry): ChatLink => ({
  type,
  itemType: entry.type,
  itemCode: entry.code,
  amount: entry.amount,
});

function itemName({ type, code }: ItemEntry) {
  const name = ItemConfiger.getItemNameByCode(code, type);
  return name && inBrackets(name, ItemConfiger.getQualityByCode(code));
}
