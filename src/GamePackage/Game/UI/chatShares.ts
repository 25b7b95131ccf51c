import type { DesignPath, Part } from "#uikit";
import type { ChatShareType } from "../../Configs/GameDefType/ChatShareType";

export interface ChatMessage extends Partial<Records["ChatMessage"]> {
  chatType: number;
  /** Unique within a login. */
  msgId?: number;
  /** Short version of the text, for places with one line. */
  content1?: string;
  /** 1: the message also appears in the news ticker. */
  viewType?: number;
  /** To send the message again. */
  sendData?: Requests["Chat_SendMessage"]["request"];
  /** Sent in a boss valley's chat before the player entered the valley. */
  isSceneBossHistory?: boolean;
  /** The message was already shown as a new one: its appearance is animated at most once. */
  hasLanded?: boolean;
  /** Shown above the message. Missing if the message came soon after the last one with a time. */
  timeContent?: string;
}

/**
 * Name of two designs: "com_fishShare" for "Chat/com_fishShareLeft" (others' messages) and "Chat/com_fishShareRight"
 * (the player's own).
 */
type RowName = DesignPath extends infer Row ? (Row extends `Chat/${infer Name}Left` ? Name : never) : never;

/** How something that players share is shown. The chat itself shows sender and time. */
export interface ChatShare<Name extends string, Thing> {
  /** Features other than the chat have these designs in their folder `screens/Chat`. */
  rows: Name;
  /** The data is untrusted: if this returns undefined or throws, the message is shown as plain text. */
  read(message: ChatMessage): Thing | undefined;
  /** Also adds tap handlers. */
  draw(row: Part<Extract<DesignPath, `Chat/${Name}Left`>>, thing: Thing, message: ChatMessage): void;
}

/** Features add theirs in their `index.ts`. */
export const chatShares = new Map<ChatShareType, ChatShare<string, unknown>>();

export function addChatShare<Name extends RowName, Thing>(
  kind: ChatShareType,
  share: ChatShare<Name, Thing>,
) {
  chatShares.set(kind, share as ChatShare<string, unknown>);
}
