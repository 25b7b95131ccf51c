import { expect, test } from "vitest";
import { SECOND } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { WELCOME } from "./news";
import { announce } from "./talk";

const WORLD = 1;
const SYSTEM = 16;

const said = (content: string, chatType = WORLD) => ({
  playerId: 0,
  serverId: 1,
  chatType,
  content,
  shareType: 9,
});

test("what is said in public reaches all whose chat is open, and who comes later finds it", () => {
  const world = new TestWorld();
  const [hero, friend, novice] = [world.enter("oneHour1"), world.enter("oneHour2"), world.enter("fresh")];
  hero.ask("Chat_SendMessage", said("茶好了{/119}"));
  const heard = friend.last("Chat_ChatMsg")?.infos;
  expect(heard).toMatchObject([
    { chatType: WORLD, content: "茶好了{/119}", fromPlayer: { playerId: hero.player.id } },
  ]);
  expect(hero.last("Chat_ChatMsg")?.infos).toEqual(heard);
  expect(novice.all("Chat_ChatMsg")).toEqual([]);
  const [channel] = world.enter("oneHour3").last("Chat_LoginHistoryMsg")?.infos ?? [];
  expect(channel?.infos).toEqual(heard);
});

test("a player says what a finger can type, where they have a voice, and not without end", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const refusal = (content: string, chatType?: number) => {
    try {
      hero.ask("Chat_SendMessage", said(content, chatType));
    } catch (error) {
      return (error as Error).message;
    }
    return "";
  };
  expect({
    nothing: refusal("  "),
    tooMuch: refusal("长".repeat(41)),
    twoLines: refusal("a\nb"),
    piled: refusal(`e${"\u0301".repeat(9)}`),
    news: refusal("news", SYSTEM),
    asNovice: (() => {
      try {
        world.enter("fresh").ask("Chat_SendMessage", said("hi"));
      } catch (error) {
        return (error as Error).message;
      }
    })(),
  }).toEqual({
    nothing: "Chat_EmptyContent",
    tooMuch: "Chat_MsgTooLong",
    twoLines: "Chat_DataError",
    piled: "Chat_DataError",
    news: "Chat_ChatNotOpen",
    asNovice: "Chat_ChatNotOpen",
  });
  expect([1, 2, 3, 4, 5, 6].map((count) => refusal(`${count}`))).toEqual([
    "",
    "",
    "",
    "",
    "",
    "Chat_IsCoolingDown",
  ]);
  world.skip(10 * SECOND);
  expect(refusal("now")).toBe("");
});

test("news names players by their records, never among its values", () => {
  const hero = new TestWorld().enter("oneHour");
  hero.act((player) => announce(WELCOME, player, { values: [7], players: [player] }));
  expect(hero.last("Chat_ChatMsg")?.infos).toMatchObject([
    { contentId: WELCOME, exInfo: [{ data: "7" }], entitys: [{ playerId: hero.player.id }] },
  ]);
});
