import { ChatTypeI, DynamicConfigData } from "#game";

/** A feature with a channel of its own adds its name in its `index.ts`. */
export const channelNames: { [Type in ChatTypeI]?: () => string } = {
  [ChatTypeI.World]: () => DynamicConfigData.Desc.chatView_str5,
  [ChatTypeI.Guild]: () => DynamicConfigData.Desc.chatView_str6,
};
