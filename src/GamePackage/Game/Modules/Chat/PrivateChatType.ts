/** Pages of the private messages. */
export enum PrivateChatType {
  k_history = 0,
  k_friend = 1,
  k_chat_content = 2,
}
