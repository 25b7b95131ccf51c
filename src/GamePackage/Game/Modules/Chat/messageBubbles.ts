/*
 * Draws the rows of a chat: texts and stickers with their sender, system messages, and shared
 * plans of skills or pets. Texts are measured first; the bubble, its picture, the marks beside it
 * and the row's height then follow from the measured size. Components can be used again for other
 * messages, so drawing also has to undo what the previous message left behind. `showSender` and
 * `fitPictureAroundBubble` are shared by several kinds of row, and `readPlan` supplies the plan
 * that `SkillShareChatItem` draws.
 */
import { ViewManager } from "#core";
import { tweenValue } from "#engine";
import {
  AppearanceType,
  BindManager,
  binderOf,
  type ChatMessage,
  ChatShareType,
  ChatTextCell,
  GMethodUtil,
  ModelManager,
  type SkillOrPetModel,
  SLOT_POSITIONS,
  showFragment,
  showPlayerHead,
  wornAppearanceIcon,
} from "#game";
import { escapeMarkup, type Part, type UILoader } from "#uikit";
import { playBubbleParticles } from "./bubbleParticles";

declare global {
  interface Binders {
    NormalChatItem: NormalChatItem;
    SkillShareChatItem: SkillShareChatItem;
    PetShareChatItem: SkillShareChatItem;
  }
}

/** Of a bubble, in UI units. */
const PADDING = { x: 18, y: 12 };
/** UI units by which a bubble's picture extends beyond the bubble's edge. */
const BEYOND = { left: 18, top: 24, right: 24, bottom: 14 };
/** `side`, `top`: UI units from the row's edges. */
const BUBBLE = { side: 102, top: 36, min: { width: 62, height: 56 } };
/**
 * The width at which a text wraps, which is also the greatest width of the label.
 */
const TEXT_WIDTH = 360;
const STICKER_HEIGHT = 140;
/** UI units below a bubble. */
const FOOT = 6;
const SYSTEM_BUBBLE_HEIGHT = 56;
const SYSTEM_BUBBLE_ID = 90800002;

/** How new stickers, and new texts of the player, appear. Messages older than `fresh` ms aren't animated. */
const LANDING = { seconds: 0.24, height: 36, growth: 0.6, fresh: 2000 };

/** `isMirrored`: as in the player's own messages. */
export function fitPictureAroundBubble(
  picture: UILoader,
  { x, y, width, height }: { x: number; y: number; width: number; height: number },
  isMirrored = false,
) {
  // A bubble of 100 by 56 gets a picture of 142 by 94.
  picture.setSize(width + BEYOND.left + BEYOND.right, height + BEYOND.top + BEYOND.bottom);
  // Mirroring swaps the left and right overhang, so the picture starts 24 units before the bubble
  // instead of 18.
  picture.setPosition(x - (isMirrored ? BEYOND.right : BEYOND.left), y - BEYOND.top);
  picture.setScale(isMirrored ? -1 : 1, 1);
}

type SenderRow = Part<"Chat/com_chatLeft" | "Chat/com_chatSkillShareLeft">;

/** Also shows whether the message was delivered. */
export function showSender(row: SenderRow, message: ChatMessage) {
  const { ChatModel } = ModelManager;
  const { fromPlayer } = message;
  const isOwn = ChatModel.isOwn(message);
  BindManager.bindChatNameItem(row.ui.chatName).setData(message, isOwn);
  showPlayerHead(row.ui.playerHead, { head: fromPlayer?.head, miniPlayer: fromPlayer });
  BindManager.bindPlayerCell(row.ui.playerHead).setPlayer(fromPlayer?.serverId, fromPlayer?.playerId);
  // Looked up by name because not all rows have this button. Messages without an id can't be sent
  // again, so they leave here as well.
  const resend = row.getChild("btn_reSend");
  if (!resend || message.msgId === undefined) return;
  const { msgId, chatType } = message;
  // The button shows as long as the model has an entry for this id. It is hidden on a click, which
  // prevents a second click until the row is drawn again.
  resend.visible = Boolean(ChatModel.timeMsgIdMap[msgId]);
  resend.addClickListener(() => {
    resend.visible = false;
    ChatModel.resend(chatType, msgId);
  });
}

export class NormalChatItem extends binderOf("Chat/com_chatLeft", "Chat/com_chatRight") {
  private stopLanding?: () => void;

  setData(message: ChatMessage) {
    // The component may have shown another message.
    this.stopLanding?.();
    // Undoes the scale and offset at which a stopped animation left the parts. It has to come
    // after the stop, or a further step could move them again.
    this.place(0);
    showSender(this.view, message);
    const sticker = stickerOf(message);
    this.setPages({ faceCtrl: sticker ? "sticker" : "words" });
    this.ui.helpMark.visible = Boolean(message.isHelp && !sticker);
    if (sticker) this.showSticker(sticker);
    else this.showText(message);
    // Comes last because the animation reads the page set above, and the particles start from the
    // bubble's final position and width.
    if (isNew(message)) this.land(message);
  }

  private land(message: ChatMessage) {
    // Kept on the message rather than on the component, so drawing it again doesn't repeat the
    // animation. It is also set for other players' texts, which aren't animated.
    message.hasLanded = true;
    const isSticker = this.pageOf("faceCtrl") === "sticker";
    if (!isSticker && !ModelManager.ChatModel.isOwn(message)) return;
    const onStep = (left: number) => this.place(left);
    // "backOut" overshoots its target, so `left` falls slightly below 0 near the end and a sticker
    // briefly exceeds its full size.
    this.stopLanding = tweenValue(1, 0, LANDING.seconds, { onStep, ease: "backOut" });
    if (!isSticker) playBubbleParticles(this.view, this.ui.msgBg);
  }

  /** `left`: remaining part of the animation, from 1 to 0. */
  private place(left: number) {
    const { faceLoader, msgBg, msgLabel } = this.ui;
    // At the start, with `left` = 1, a sticker has 0.4 of its size and a text lies 36 units from
    // its place. At 0, both are as laid out.
    faceLoader.setScale(1 - left * LANDING.growth);
    for (const part of [msgBg, msgLabel]) part.setOffset(0, left * LANDING.height);
  }

  override _exit() {
    // Otherwise the tween would go on moving the parts after the exit.
    this.stopLanding?.();
  }

  private showSticker({ emojiRes, emojiLanguage }: Tables["t_Emoji"][number]) {
    const { faceLoader, txt_sticker } = this.ui;
    faceLoader.url = `ui://Chat/${emojiRes}`;
    txt_sticker.text = emojiLanguage;
    // The row may have shown a text before, beside whose bubble this button lay.
    this.view.getChild("btn_reSend")?.setPosition(60, 36);
    this.view.height = STICKER_HEIGHT;
  }

  private showText(message: ChatMessage) {
    const { msgLabel, msgBg, helpMark } = this.ui;
    const isOwn = ModelManager.ChatModel.isOwn(message);
    msgLabel.text = "";
    // The label may still have the narrow width of an earlier message, which would wrap this text
    // too early. It gets the full width for measuring and is narrowed to the text below.
    msgLabel.width = TEXT_WIDTH;
    new ChatTextCell(msgLabel).setText(message.content ?? "", message);
    // A text of 50 by 20 gives a width of 50 + 36 = 86, while its height of 20 + 24 = 44 is raised
    // to the minimum of 56. The row then becomes 36 + 56 + 6 = 98 high.
    const width = Math.max(BUBBLE.min.width, Math.ceil(msgLabel.textWidth) + 2 * PADDING.x);
    const height = Math.max(BUBBLE.min.height, Math.ceil(msgLabel.textHeight) + 2 * PADDING.y);
    // Own bubbles are aligned to the right: in a row 640 wide, a bubble of 86 starts at 640 - 102
    // - 86 = 452.
    const left = isOwn ? this.getWidth() - BUBBLE.side - width : BUBBLE.side;
    msgBg.url = bubblePictureOf(message);
    fitPictureAroundBubble(msgBg, { x: left, y: BUBBLE.top, width, height }, isOwn);
    msgLabel.width = Math.ceil(msgLabel.textWidth);
    msgLabel.setPosition(left + PADDING.x, BUBBLE.top + (height - msgLabel.textHeight) / 2);
    helpMark.setPosition(isOwn ? left - 14 : left + width - 18, BUBBLE.top + height - 20);
    this.view.getChild("btn_reSend")?.setPosition(left - 72, BUBBLE.top + height / 2 - 32);
    this.view.height = BUBBLE.top + height + FOOT;
  }
}

function bubblePictureOf({ fromPlayer }: ChatMessage) {
  const icon = wornAppearanceIcon(fromPlayer?.useAppearance, AppearanceType.Bubble);
  return ModelManager.ChatModel.getchatBubbleImgById(icon);
}

/**
 * At a server time of 10000, a message received at 8500 is new and one received at 8000 isn't.
 * Without a time it counts as old.
 */
const isNew = ({ hasLanded, receiveMs = 0 }: ChatMessage) =>
  !hasLanded && receiveMs > ModelManager.ServerTimeModel.getServerTimeMS() - LANDING.fresh;

/**
 * A sticker with an unknown id gives `undefined`, so the message is laid out as a text.
 */
function stickerOf({ content = "" }: ChatMessage) {
  const [isSticker, stickerId] = GMethodUtil.isfacesetURL(content);
  return isSticker ? ModelManager.ChatModel.faceConfigTable[String(stickerId)] : undefined;
}

export function showSystemMessage(row: Part<"Chat/com_chatNews">, message: ChatMessage) {
  const { msgLabel, msgBg, drum } = row.ui;
  msgBg.url = ModelManager.ChatModel.getchatBubbleImgById(SYSTEM_BUBBLE_ID);
  msgLabel.text = "";
  new ChatTextCell(msgLabel, 0, { hasSmallEmojis: true }).setText(message.content ?? "", message);
  const height = Math.max(SYSTEM_BUBBLE_HEIGHT, Math.ceil(msgLabel.textHeight) + 2 * PADDING.y);
  // With a drum of 40 and a text of 200, the width is 40 + 200 + 54 = 294. The three paddings are
  // split into 18 before the drum, 9 between drum and text, and 27 after the text.
  const width = drum.width + Math.ceil(msgLabel.textWidth) + 3 * PADDING.x;
  const left = (row.width - width) / 2;
  fitPictureAroundBubble(msgBg, { x: left, y: 0, width, height });
  drum.setPosition(left + PADDING.x, (height - drum.height) / 2);
  msgLabel.setPosition(left + drum.width + 1.5 * PADDING.x, (height - msgLabel.textHeight) / 2);
  row.height = height;
}

/** A loadout of skills or pets. */
export interface SharedPlan {
  /** By slot: 0 if it is empty, `undefined` if it is locked. */
  ids: number[];
  name: string;
  levels: number[];
  /** Before the skills' first automatic cast, in ms. The first one belongs to the career's skill. */
  delays: number[];
}

/**
 * The entries of `exInfo` count by position: name, levels as a list with commas, delays as JSON.
 * Without levels there is no plan, and without delays their list is empty. Delays that can't be
 * parsed throw, which `shareOf` catches, so the message appears as plain text.
 */
export function readPlan({ shareParams = [], exInfo = [] }: ChatMessage): SharedPlan | undefined {
  const [name, levels, delays] = exInfo.map(({ data }) => data);
  if (levels === undefined) return;
  return {
    ids: shareParams.slice(0, SLOT_POSITIONS.length),
    name,
    levels: levels.split(",").map(Number),
    delays: delays ? JSON.parse(delays).map(Number) : [],
  };
}

/**
 * Anything but a shared pet plan, including a missing kind, uses the skills.
 */
export const rosterOf = (kind?: number): SkillOrPetModel =>
  kind === ChatShareType.PetShare ? ModelManager.PetModel : ModelManager.SkillEquipModel;

/**
 * An id without a row in the roster still counts as filled, but its item cell stays hidden.
 */
export function showPlanned(slot: Part<"Chat/PlanSlot">, roster: SkillOrPetModel, id: number | undefined) {
  const row = id ? roster.rows[id] : undefined;
  slot.setPages({ stateCtrl: id === undefined ? "locked" : id === 0 ? "empty" : "filled" });
  slot.ui.itemCell.visible = Boolean(row);
  if (row) showFragment(slot.ui.itemCell, row.itemId);
}

export class SkillShareChatItem extends binderOf(
  "Chat/com_chatSkillShareLeft",
  "Chat/com_chatSkillShareRight",
) {
  setData(message: ChatMessage, plan: SharedPlan) {
    const { msgBg } = this.ui;
    // Escaped so that brackets in the message or the plan's name appear as text instead of acting
    // as markup.
    msgBg.ui.txt_desc.text = escapeMarkup(`${message.content}·${plan.name}`);
    // Goes through the slots rather than the ids: a slot beyond the end of `plan.ids` gets
    // `undefined` and is drawn as locked.
    msgBg.ui.list_equip.fill(SLOT_POSITIONS, (slot, place) =>
      showPlanned(slot, rosterOf(message.shareType), plan.ids[place]),
    );
    msgBg.addClickListener(() =>
      ViewManager.open("ChatPlanView", {
        chatData: message,
        shareType: message.shareType ?? ChatShareType.SkillShare,
        delayList: plan.delays,
      }),
    );
  }
}
