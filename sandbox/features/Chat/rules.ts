import { ChatShareType, ChatTypeI, memory, type Player, refuse, rules, SECOND } from "#rules";
import { LONGEST_CHAT_TEXT, typedWords } from "../../../src/GamePackage/Game/Utils/chatWords";
import { hasOpened, linesFor, type Saying, say } from "./talk";

/** Where players speak. */
const SPOKEN = ["World", "world2", "Guild", "SceneBoss"] as const;

/** A message without a share. */
const WORDS = 9;

/** Whoever says more in this time has to wait. Slower than any honest player, faster than a nuisance. */
const RUSH = { lines: 5, time: 10 * SECOND };

const speaker = memory("Chat", () => ({
  /** The second until which the player may not speak. */
  banChatTime: 0,
  /** When the last lines were said. */
  said: [] as number[],
}));

/** The world's players hear each other wherever they live. */
const worldOf = (player: Player) => player.realm;

function takeBreath(player: Player) {
  const state = speaker(player);
  if (player.second() < state.banChatTime) refuse("Chat_ChatBeBaned");
  const recently = state.said.filter((time) => time > player.now() - RUSH.time);
  if (recently.length >= RUSH.lines) refuse("Chat_IsCoolingDown");
  state.said = [...recently, player.now()];
}

/** What a client may say: what a finger can type, or what a feature confirms. */
function sayingOf(player: Player, asked: Requests["Chat_SendMessage"]["request"]): Saying {
  const { content = "", shareType = WORDS } = asked;
  if (shareType !== WORDS) {
    const share = player.world.book.owned.shares[ChatShareType[shareType] as keyof typeof ChatShareType];
    return { ...(share ?? refuse("Chat_DataError"))(player, asked), shareType };
  }
  if (!content.trim()) refuse("Chat_EmptyContent");
  if ([...content].length > LONGEST_CHAT_TEXT) refuse("Chat_MsgTooLong");
  if (content.includes("\n") || typedWords(content) !== content) refuse("Chat_DataError");
  return { content, shareType };
}

export default rules({
  Login_PlayerDataEx: (player) => ({ chat: { banChatTime: speaker(player).banChatTime } }),

  Login_PlayerDataFinished(player) {
    player.push("Chat_LoginHistoryMsg", {
      infos: (["World", "world2", "Guild", "System"] as const).map((channel) => ({
        infos: linesFor(player, channel),
      })),
    });
  },

  Chat_SendMessage(player, asked) {
    const channel = SPOKEN.find((name) => ChatTypeI[name] === asked.chatType);
    if (!channel || !hasOpened(player, asked.chatType)) refuse("Chat_ChatNotOpen");
    takeBreath(player);
    say(channel, player, sayingOf(player, asked));
    return {};
  },

  Chat_GetChatHistory(player, { chatType }) {
    if (chatType !== ChatTypeI.SceneBoss) refuse("ParamError");
    return { infos: linesFor(player, "SceneBoss") };
  },

  channels: {
    World: (player) => ({ place: worldOf(player), members: worldOf(player).players }),
    world2: ({ realm }) => ({ place: realm, members: realm.players }),
    System: ({ realm }) => ({ place: realm, members: realm.players }),
  },
});
