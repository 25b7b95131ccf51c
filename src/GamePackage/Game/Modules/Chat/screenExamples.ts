/*
 * Describes how to bring chat windows into particular states, each under a key made of a view's
 * name and an optional variant. Entries combine `args` for the window, a `before` step that fills
 * the models and an `after` step that taps or types through the client. The chat messages come
 * from a few invented players and enter through ChatModel as received data, while private letters
 * are sent as real requests. The entries share ModelManager's models, so what one step stores
 * there is what the window reads.
 */
import { Dispatcher } from "#core";
import { AppearanceType, type ChatMessage, ChatShareType, ChatTypeI, CopyType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

/** Ids in `t_AppearanceActive`. */
const worn = (avatar: number, frame: number, bubble: number, title = 0) =>
  Object.fromEntries(
    [
      [AppearanceType.HairColor, avatar],
      [AppearanceType.HeadFrame, frame],
      [AppearanceType.Bubble, bubble],
      [AppearanceType.Title, title],
    ].map(([type, useId]) => [type, { type, useId }]),
  );

/**
 * The return type of `worn` is reused, so a speaker's appearance keeps the shape of a table from
 * appearance type to entry.
 */
const speaker = (playerId: number, name: string, grade: number, useAppearance: ReturnType<typeof worn>) => ({
  playerId,
  serverId: 3,
  name,
  grade,
  useAppearance,
});
const tea = speaker(2, "饮茶道长", 12, worn(107, 2, 2, 2));
const lord = speaker(3, "百里凌霄", 20, worn(112, 6, 0));
const boy = speaker(4, "迷路的炉童", 5, worn(121, 4, 0));
const bull = speaker(5, "轩辕大勇", 9, worn(119, 5, 1, 1));

/**
 * Feeds the messages to the model one by one and announces them with a single event at the end,
 * when all of them are stored.
 */
function receive(chatType: ChatTypeI, messages: Partial<ChatMessage>[]) {
  const { ChatModel, ServerTimeModel } = ModelManager;
  for (const [i, message] of messages.entries()) {
    // The times start 30 seconds before the server's present and rise by 1 ms per message, so the
    // messages have distinct times in list order. A message with its own `receiveMs` or `chatType`
    // overrides these values, because it is spread last.
    const receiveMs = ServerTimeModel.getServerTimeMS() - 30_000 + i;
    ChatModel.reviceData({ chatType, receiveMs, ...message }, true, false);
  }
  Dispatcher.dispatchEvent("update_chatInfo");
}

/**
 * Shared by the chat list and ChatPlanView, so both show the same plan. It has no sender; whoever
 * uses it adds `fromPlayer`.
 */
const plan = {
  shareType: ChatShareType.SkillShare,
  content: "法术方案分享",
  shareParams: [23, 22, 21, 0],
  exInfo: [{ data: "雷火齐鸣疾风骤雨" }, { data: "12,9,7,1," }, { data: "[0,0,1500,0,0,0]" }],
};

/**
 * A function rather than a constant, because `ownProfile` has to be read when the example runs,
 * not when the module loads.
 */
const talk = () =>
  receive(ChatTypeI.World, [
    { fromPlayer: bull, content: "炉火正旺，打了三把剑。" },
    { fromPlayer: tea, content: "落雨了，多煮一壶茶。{/119}" },
    { fromPlayer: lord, ...plan },
    {
      fromPlayer: ModelManager.ChatModel.ownProfile,
      content: "雷火一路，今晚就试！试过再来说说快了多少。{/121}",
    },
    { fromPlayer: boy, content: "{/301}" },
  ]);

/**
 * One message for each of three kinds of call for help, each with the parameters of its own share
 * type. The team call carries its values as strings in `exInfo`, the others as numbers in
 * `shareParams`.
 */
const receiveSharedMessages = () =>
  receive(ChatTypeI.World, [
    { fromPlayer: tea, shareType: ChatShareType.GuildHelpShare, content: "公会求助", shareParams: [1, 9, 2] },
    {
      fromPlayer: lord,
      shareType: ChatShareType.Team,
      content: "<组队信息>",
      exInfo: [CopyType.TeamTD, 3, 1, lord.playerId].map((value) => ({ data: `${value}` })),
    },
    { fromPlayer: boy, shareType: ChatShareType.ParkingPlunder, content: "请求支援", shareParams: [4, 1] },
  ]);

/** Waits for the bots' replies. */
async function write(client: ClientDriver) {
  // The recipients are taken from the world chat as it stands, so with no messages there nothing
  // is sent. A message without a sender counts as player 0.
  const speakers = ModelManager.ChatModel.world2ChatArray.map(({ fromPlayer }) => fromPlayer?.playerId ?? 0);
  // A Set keeps the order of first appearance: senders 5, 2, 3, 2 become 5, 2, 3, and the letters
  // go to 2 and 3.
  for (const playerId of [...new Set(speakers)].slice(-2)) {
    const message = { playerId, serverId: 1, chatType: ChatTypeI.PrivateChat, shareType: 9 };
    await client.request("Chat_SendMessage", { ...message, content: "今晚的月亮真圆{/101}" });
  }
  await client.wait(16);
}

export default {
  ChatView: { before: talk },
  "ChatView:faces": { before: talk, after: (client) => client.tap("ChatView", "sheet.btn_openEmoji") },
  "ChatView:stickers": {
    before: talk,
    after: async (client) => {
      // The face panel has to be open before one of its tabs can be tapped.
      await client.tap("ChatView", "sheet.btn_openEmoji");
      await client.tap("ChatView", "facePanel.list_type.1");
    },
  },
  "ChatView:tall": { before: talk, after: (client) => client.tap("ChatView", "sheet.btn_height") },
  "ChatView:calls": { before: receiveSharedMessages },
  "ChatView:landing": {
    before: () => {
      const { PlayerModel } = ModelManager;
      // Hides the outer `worn` function inside this step. The spread below keeps the player's
      // other appearance entries and replaces the bubble alone.
      const worn = { type: AppearanceType.Bubble, useId: 3, level: 1 };
      PlayerModel.useAppearance = { ...PlayerModel.useAppearance, [AppearanceType.Bubble]: worn };
    },
    after: async (client) => {
      await client.type("ChatView", "sheet.msgInput", "我还差一层，明日再来{/112}");
      await client.tap("ChatView", "sheet.sendBtn");
    },
    strip: { frames: 8, every: 0.12 },
    area: [0, 620, 720, 660],
  },
  "ChatView:typed": {
    // The draft is put into the model before the window opens, so no typing is needed.
    before: () => ModelManager.ChatModel.setCurinputTextStr("这炉出仙品了{/116}，再来一壶茶{/119}"),
    after: (client) => client.wait(0.5),
  },
  "ChatView:empty": { args: () => ({ curChannel: ChatTypeI.world2 }) },
  "ChatView:guild": { args: () => ({ curChannel: ChatTypeI.Guild }) },
  "ChatView:news": { args: () => ({ curChannel: ChatTypeI.System }) },
  "ChatView:letters": { before: write, args: () => ({ curChannel: ChatTypeI.PrivateChat }) },
  "ChatView:letter": {
    before: write,
    args: () => ({ curChannel: ChatTypeI.PrivateChat }),
    // Relies on `write` having run first, as the list needs a first friend to tap.
    after: (client) => client.tap("ChatView", "sheet.privateChatItem.list_friend.0"),
  },
  "ChatView:noLetters": { args: () => ({ curChannel: ChatTypeI.PrivateChat }) },
  BroadcastView: {
    after: async (client) => {
      Dispatcher.dispatchEvent("BoradWalk_AddMsg", "雪夜里有人登上了试炼塔的最高一层");
      await client.wait(3);
    },
  },
  ChatPlayTipsView: {
    before: () => {
      // `worn` sets no career, so one is added to a copy; the shared `tea` object stays as it is
      // for the other examples.
      const career = { type: AppearanceType.Career, useId: 1110 };
      const useAppearance = { ...tea.useAppearance, [career.type]: career };
      ModelManager.ChatModel.fromPlayTipsInfo = { ...tea, useAppearance };
    },
  },
  ChatPlanView: {
    args: () => ({
      chatData: { chatType: ChatTypeI.World, fromPlayer: lord, ...plan },
      shareType: ChatShareType.SkillShare,
      delayList: [0, 0, 1500],
    }),
  },
} satisfies Examples;
