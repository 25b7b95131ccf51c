import type { DesignPath, Part } from "#uikit";
import type { ChatShareType } from "../../Configs/GameDefType/ChatShareType";

/** A chat message as it was sent, and what the client adds to it. */
export interface ChatMessage extends Partial<Records["ChatMessage"]> {
  chatType: number;
  /** Unique within a login. */
  msgId?: number;
  /** The short wording of a template, for places with one line. */
  content1?: string;
  /** 1 also runs across the screen. */
  viewType?: number;
  /** The player's own message as it was sent, to send it again. */
  sendData?: Requests["Chat_SendMessage"]["request"];
  /** It was said before the player came to the map. */
  isSceneBossHistory?: boolean;
  /** It has been seen to come. */
  hasLanded?: boolean;
  /** When it was said, in words, where a pause came before it. */
  timeContent?: string;
}

/** "com_fishShare" for the rows "Chat/com_fishShareLeft" and "Chat/com_fishShareRight", the player's own. */
type RowName = DesignPath extends infer Row ? (Row extends `Chat/${infer Name}Left` ? Name : never) : never;

/** How something that players share shows in the chat. Who said it, and when, is filled in already. */
export interface ChatShare<Name extends string, Thing> {
  /** Its rows are designed in the feature's folder `screens/Chat`. */
  rows: Name;
  /** What is shared. Others sent it: if there is nothing, or it throws, the message shows as plain words. */
  read(message: ChatMessage): Thing | undefined;
  /** Fills the row, and gives it its taps. */
  draw(row: Part<Extract<DesignPath, `Chat/${Name}Left`>>, thing: Thing, message: ChatMessage): void;
}

/** What players can share, by kind. Each feature adds its own in its `index.ts`. */
export const chatShares = new Map<ChatShareType, ChatShare<string, unknown>>();

export function addChatShare<Name extends RowName, Thing>(
  kind: ChatShareType,
  share: ChatShare<Name, Thing>,
) {
  chatShares.set(kind, share as ChatShare<string, unknown>);
}
