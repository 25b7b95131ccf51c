import type { DesignPath, Part } from "#uikit";
import type { ChatShareType } from "../../Configs/GameDefType/ChatShareType";

/** A chat message as it was sent, with fields that the client adds. */
export interface ChatMessage extends Partial<Records["ChatMessage"]> {
  chatType: number;
  /** Message id, unique within a login. */
  msgId?: number;
  /** Short version of the message's text, for places with one line. */
  content1?: string;
  /** 1: the chat message also scrolls across the screen. */
  viewType?: number;
  /** The request with which the player sent this chat message, to send it again. */
  sendData?: Requests["Chat_SendMessage"]["request"];
  /** True if the message belongs to the chat of a boss valley, and was sent before the player entered that valley. */
  isSceneBossHistory?: boolean;
  /** True once the chat message's opening animation has begun. It plays only once. */
  hasLanded?: boolean;
  /**
   * Time of the chat message, which the chat shows above it. Only set for the first message, and for those that are at
   * least a minute newer than the last one with a time.
   */
  timeContent?: string;
}

/**
 * Name of two designs for a shared object in the chat: "com_fishShare" for "Chat/com_fishShareLeft" (others' messages)
 * and "Chat/com_fishShareRight" (the player's own).
 */
type RowName = DesignPath extends infer Row ? (Row extends `Chat/${infer Name}Left` ? Name : never) : never;

/** How something that players can share is shown in the chat. The chat itself shows sender and time. */
export interface ChatShare<Name extends string, Thing> {
  /**
   * Name of the designs of the chat rows that show this kind of shared object. They are in the feature's folder
   * `screens/Chat`.
   */
  rows: Name;
  /**
   * Reads the shared object from a message. The data is untrusted: if this returns undefined or throws, the message is
   * shown as plain text.
   */
  read(message: ChatMessage): Thing | undefined;
  /** Fills the chat row with the shared object and adds its tap handlers. */
  draw(row: Part<Extract<DesignPath, `Chat/${Name}Left`>>, thing: Thing, message: ChatMessage): void;
}

/** Everything that players can share, by kind. Features add theirs in their `index.ts`. */
export const chatShares = new Map<ChatShareType, ChatShare<string, unknown>>();

export function addChatShare<Name extends RowName, Thing>(
  kind: ChatShareType,
  share: ChatShare<Name, Thing>,
) {
  chatShares.set(kind, share as ChatShare<string, unknown>);
}
