import { ChatTypeI, DynamicConfigData } from "#game";

/** Names of the chat's public channels. A feature with a channel of its own adds it in its `index.ts`. */
export const channelNames: { [Type in ChatTypeI]?: () => string } = {
  [ChatTypeI.World]: () => DynamicConfigData.Desc.chatView_str5,
  [ChatTypeI.Guild]: () => DynamicConfigData.Desc.chatView_str6,
};
