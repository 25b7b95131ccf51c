/*
 * Plays through the decisions about new equipment as a player would, in a client with a sandbox
 * game behind it. The helpers tap the furnace and the buttons of the comparison, and the tests
 * then compare what the windows show with what the equipment model holds. One client is shared: it
 * enters as a new player before each test, and some tests then enter again as a more advanced one.
 * The waits belong to the scenarios, because the windows ignore taps that come too soon after
 * others. Where late replies matter, the sandbox is slowed down shortly before the decisive tap.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { EquipType, ModelManager, qualityOfPiece, RollTips } from "#game";
import { playing } from "../../../../../../tests/client";
import { recordEvents } from "../../../../../../tests/recordEvents";

const client = playing("fresh");
const COMPARISON = "EquipComparisonView";
/**
 * The quality is added to this number, so giveSword(3) asks for 20103.
 */
const SWORD = 20100;

const model = () => ModelManager.EquipModel;
const weapon = () => model().getWearEquipByType(EquipType.Attack);
const tapFurnace = () => client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
/**
 * The sword waits for a decision like a piece that was made, so the next tap on the furnace shows
 * it instead of making another.
 */
const giveSword = (quality: number) => client.command("Equip", 1, SWORD + quality);

async function refine() {
  await tapFurnace();
  await client.screen(COMPARISON);
  // Longer than the 0.25 seconds for which the buttons ignore a tap after one on the furnace, but
  // shorter than the 0.6 seconds that apply beside the window.
  await client.wait(0.4);
}

async function decide(button: "btnReplace" | "btnReplace2" | "btnSell") {
  await client.tap(COMPARISON, button);
  // Besides the reply, this covers the 0.4 seconds after the question about a replaced piece in
  // which a tap counts as a double tap. Two calls in a row are therefore two decisions.
  await client.wait(0.5);
}

async function answerYes() {
  await client.tap("AlertView", "yesBtn");
  await client.wait(0.5);
}

/** The first three pieces of every new player. */
const FIRST = [EquipType.Attack, EquipType.Clothing, EquipType.Shoe] as const;
/**
 * With 1, only the sword is worn, so a sword given afterwards has something to be compared with.
 */
async function wearFirst(pieces: number = FIRST.length) {
  for (let piece = 0; piece < pieces; piece++) {
    await refine();
    await decide("btnReplace");
  }
}

beforeEach(() => client.enterNew("fresh"));

describe("the first pieces of equipment", () => {
  test("a new player makes a sword, a robe and boots; each appears in its slot and adds the power shown on its card", async () => {
    for (const slot of FIRST) {
      await refine();
      // Both are read before the decision, which changes the power and closes the window.
      const [before, promised] = [
        client.power(),
        Number(client.text(COMPARISON, "win.EquipComponent2.txtCombat")),
      ];
      expect(client.isSeen(COMPARISON, "win.EquipComponent1")).toBe(false);
      await decide("btnReplace");
      expect(client.isSeen(COMPARISON)).toBe(false);
      expect(client.text("MainUIView", `equipPanel.equip${slot}`)).toContain("Lv.1");
      expect(promised).toBeGreaterThan(0);
      // One point of difference is accepted: if the card promises 150, a gain of 149 to 151
      // passes.
      expect(Math.abs(client.power() - before - promised)).toBeLessThanOrEqual(1);
    }
  });

  test("a new player's fourth piece is a worse sword, which waits until it is sold for gold and experience, without a confirmation", async () => {
    await wearFirst();
    await refine();
    await client.tap(COMPARISON, "win.frame.closeButton");
    const made = model().getEquipTempList();
    await refine();
    // The second tap on the furnace has shown the waiting piece again. If it had made another one,
    // the list would be longer.
    expect(model().getEquipTempList()).toEqual(made);
    // A negative lead means that the piece is weaker than the worn sword, which is why the sale
    // below asks nothing.
    expect(client.text(COMPARISON, "win.EquipComponent2.txt_lead")).toMatch(/^-\d/);
    const { exp } = ModelManager.PlayerModel;
    await client.tap(COMPARISON, "btnSell");
    await client.wait(0.15);
    expect(model().hasEquipTemp()).toBe(false);
    expect(ModelManager.PlayerModel.exp).toBeGreaterThan(exp);
    // The first digit must not be 0, so a displayed gain of +0 fails.
    expect(client.text("MainUIView", "sell1_1")).toMatch(/\+[1-9]/);
  });

  test("a new player can postpone wearing the first sword, and a tutorial shows how to get back to it", async () => {
    // Recording begins before the first tap, so that the check after refining also covers a
    // tutorial that starts too early.
    const raised = recordEvents("guide_open", ({ guideName }) => guideName);
    await refine();
    expect(raised).not.toContain("betterEquipClick");
    await client.tap(COMPARISON, "win.frame.closeButton");
    await client.wait(4);
    expect(raised).toContain("betterEquipClick");
  });

  test("a player also decides about a replaced piece: selling a better one needs a confirmation, and it can be worn again", async () => {
    await wearFirst(1);
    const first = weapon();
    // The first sword has quality 2, so this one is worse, and wearing it raises a question. The
    // replaced sword then waits for its own decision in the same window.
    await giveSword(1);
    await refine();
    await decide("btnReplace");
    expect(client.text()).toContain("是否穿戴当前装备");
    await answerYes();
    expect(model().getEquipTempList()).toEqual([first]);
    expect(client.find(COMPARISON, "btnSell").pageOf("advised")).toBe("no");
    await decide("btnSell");
    expect(client.text()).toContain("是否出售当前装备");
    await client.tap("AlertView", "noBtn");
    // This button wears the replaced piece again without a question. The two swords change roles,
    // so the weaker one is now waiting and can be sold directly.
    await decide("btnReplace2");
    expect(weapon()).toEqual(first);
    await decide("btnSell");
    expect(model().hasEquipTemp()).toBe(false);
  });

  // The columns are the fate of the given sword, its quality, the buttons in the order of tapping,
  // the number of pieces left waiting and the quality worn at the end. In the first case the sword
  // of quality 1 is sold and the one of quality 2 stays on; in the second, quality 3 is worn and
  // the replaced sword waits.
  test.each([
    ["sold", 1, ["btnSell", "btnReplace"], 0, 2],
    ["worn", 3, ["btnReplace", "btnSell"], 1, 3],
  ] as const)(
    "on a slow connection a late confirmation changes nothing about a piece of equipment that is %s, and shows no error",
    async (_fate, quality, buttons, waiting, worn) => {
      await wearFirst(1);
      await giveSword(quality);
      await refine();
      const refused = vi.spyOn(RollTips, "showError");
      client.sandbox.game.faults.set({ slow: 700 }, 3000);
      for (const button of buttons) {
        await client.tap(COMPARISON, button);
        // The first button decides without a question. The second one raises it while the reply to
        // the first is still on its way.
        if (!client.isSeen("AlertView")) continue;
        // Outlasts the delayed reply, so the question is answered when the first decision has
        // already taken effect.
        await client.wait(1);
        await answerYes();
      }
      await client.wait(2);
      // The list is taken before the spy is restored, which clears its record. Restoring before
      // the check keeps a failure from leaving the spy in place for later tests.
      const { calls } = refused.mock;
      refused.mockRestore();
      expect([calls, model().equipData.size, weapon() && qualityOfPiece(weapon()!)]).toEqual([
        [],
        waiting,
        worn,
      ]);
    },
  );

  // Returns while the request to wear the better sword is still unanswered. The level is raised
  // because automatic selling counts only once the player's level has unlocked it.
  async function replaceSlowly() {
    await client.command("RoleLevel", 20);
    model().setAutoSell(true);
    await wearFirst(1);
    await giveSword(3);
    await refine();
    client.sandbox.game.faults.set({ slow: 700 }, 3000);
    await client.tap(COMPARISON, "btnReplace");
  }

  test("while the replaced piece of equipment is being sold, tapping the newly worn one again shows no confirmation", async () => {
    await replaceSlowly();
    await client.until(() => weapon() && qualityOfPiece(weapon()!) === 3);
    // The sword is now worn, but the window still shows it until the sale of the replaced one is
    // confirmed.
    await client.tap(COMPARISON, "btnReplace");
    expect(client.isSeen("AlertView")).toBe(false);
    await client.wait(2);
    expect([client.isSeen(COMPARISON), model().hasEquipTemp()]).toEqual([false, false]);
  });

  test("a replaced piece of equipment is also sold if the player closes the window before the reply arrives", async () => {
    await replaceSlowly();
    await client.tap(COMPARISON, "win.frame.closeButton");
    // Long enough for two delayed replies in succession: the one to wearing, and the one to the
    // sale that it triggers.
    await client.wait(3);
    expect([weapon() && qualityOfPiece(weapon()!), model().hasEquipTemp()]).toEqual([3, false]);
  });

  test("an immediate second tap doesn't take the new piece of equipment off again", async () => {
    await wearFirst(1);
    await giveSword(3);
    await refine();
    await client.tap(COMPARISON, "btnReplace");
    await client.until(() => client.isSeen(COMPARISON, "btnReplace2"));
    // This comes within 0.4 seconds of the question about the replaced piece, so it must count as
    // a double tap.
    await client.tap(COMPARISON, "btnReplace2");
    await client.wait(0.5);
    expect(weapon() && qualityOfPiece(weapon()!)).toBe(3);
  });
});

describe("new equipment of a more advanced player", () => {
  const tapRepeatedly = async (x: number, y: number, seconds: number, interval = 0) => {
    const end = Date.now() + 1000 * seconds;
    while (Date.now() < end) {
      await client.tapAt({ x, y });
      // The interval runs from tap to tap, and 0.1 seconds of it are allowed for the tap itself:
      // for 0.2, the wait is 0.1.
      if (interval) await client.wait(interval - 0.1);
    }
  };
  const BACKGROUND = [360, 1048] as const;
  // On the furnace and, once the comparison has opened, on its button for selling.
  const SELL = [300, 950] as const;

  test.each([
    ["beside the window's buttons", BACKGROUND],
    ["where the window's button for selling appears", SELL],
  ])(
    "rapid taps on the furnace, %s, neither close the new piece's window nor choose anything",
    async (_place, [x, y]) => {
      await tapRepeatedly(x, y, 3);
      expect([client.isSeen(COMPARISON), model().getEquipTempList().length]).toEqual([true, 1]);
      await client.wait(0.6);
      await client.tapAt({ x: 360, y: 1048 });
      expect(client.isSeen(COMPARISON)).toBe(false);
    },
  );

  // The last column exceeds the time for which the window ignores quick taps. The first place is
  // about 104 units from the furnace tap, beyond the limit of 50, so 0.4 seconds apply and 0.8
  // suffice. At the furnace's place it is 2 seconds, hence 2.5.
  test.each([
    ["another place", [196, 956], 0.8],
    ["the furnace's place", SELL, 2.5],
  ] as const)(
    "a player who taps the furnace and then, without any pause, a button in %s sells the piece",
    async (_place, [x, y], seconds) => {
      await refine();
      await client.tap(COMPARISON, "win.frame.closeButton");
      // More than the 0.6 seconds that end a series, so the next tap starts a new one with a
      // single place.
      await client.wait(1);
      await client.tapAt({ x: SELL[0], y: SELL[1] });
      await client.wait(0.1);
      expect(client.isSeen(COMPARISON)).toBe(true);
      // Taps 0.2 seconds apart stay below the pause of 0.25 that would make one count as
      // deliberate. Only the time since the window opened can let them through.
      await tapRepeatedly(x, y, seconds, 0.2);
      expect(client.isSeen("AlertView") || !model().hasEquipTemp()).toBe(true);
    },
  );

  test("a tap meant for the home screen, just after the equipment comparison has opened, doesn't close it", async () => {
    // In the second round the piece is already waiting and the hidden window is shown again. Its
    // opening time must be set anew, or the early tap would close it.
    for (let round = 0; round < 2; round++) {
      await tapFurnace();
      await client.until(() => client.isSeen(COMPARISON));
      await client.tapAt({ x: 540, y: 1220 });
      expect(client.isSeen(COMPARISON)).toBe(true);
      await client.wait(0.6);
      await client.tapAt({ x: 540, y: 1220 });
      expect(client.isSeen(COMPARISON)).toBe(false);
    }
  });

  test("the equipment comparison closes when another pop-up opens, and the piece keeps waiting", async () => {
    await refine();
    await client.open("DailyTaskView");
    expect([client.isSeen(COMPARISON), model().hasEquipTemp()]).toEqual([false, true]);
  });

  test("if a new piece arrives during a comparison, the worn one isn't sold until the player replaces it", async () => {
    await client.enterNew("oneHour");
    const worn = weapon();
    await giveSword(9);
    await refine();
    // This arrival also reports a change of equipment, which the window must not mistake for the
    // reply to a replacement.
    await giveSword(2);
    await client.wait(0.5);
    expect([weapon(), client.isSeen(COMPARISON)]).toEqual([worn, true]);
    await decide("btnReplace");
    // The worn sword comes first, then the waiting ones. The replaced sword is missing because it
    // was sold.
    expect([weapon(), ...model().getEquipTempList()].map((piece) => piece && qualityOfPiece(piece))).toEqual([
      9, 2,
    ]);
  });

  test("a batch of new equipment is listed without the pieces of the next one; after the comparison of a piece the list returns", async () => {
    await client.enterNew("oneHour");
    await client.command("FurnaceLevelUp", 8);
    const { equipData } = await client.request("Furnace_GetEquipByCount", { count: 4 });
    await client.request("Furnace_GetEquipByCount", { count: 2 });
    await tapFurnace();
    await client.screen("EquipHasView");
    await client.wait(0.4);
    const listed = () => client.find("EquipHasView", "win.list_equip").numItems;
    expect(listed()).toBe(4);
    await client.tap("EquipHasView", "win.list_equip.2");
    await client.screen(COMPARISON);
    // The sale bypasses the window, which must notice by itself that its piece is no longer
    // waiting.
    await client.request("Equip_EquipSell", { uuids: [Object.keys(equipData)[2]] });
    await client.wait(0.5);
    expect([client.isSeen(COMPARISON), listed()]).toEqual([false, 3]);
    await client.request("Equip_EquipSell", {
      uuids: model()
        .getFirstBatch()
        .map(({ uuid }) => uuid),
    });
    // Once the first batch of 4 is gone, the second one of 2 moves up into the list.
    expect(listed()).toBe(2);
    await client.tap("EquipHasView", "win.btn_Sell");
    if (client.text().includes("是否出售")) await answerYes();
    await client.wait(0.5);
    expect([model().hasEquipTemp(), client.isSeen("EquipHasView")]).toEqual([false, false]);
  });

  test("on a slow connection the rest of a batch of equipment can be sold while one of its pieces is being worn", async () => {
    await client.enterNew("oneHour");
    await client.command("FurnaceLevelUp", 8);
    const { equipData } = await client.request("Furnace_GetEquipByCount", { count: 4 });
    const [first] = Object.values(equipData);
    await tapFurnace();
    await client.screen("EquipHasView");
    await client.wait(0.4);
    client.sandbox.game.faults.set({ slow: 500 }, 3000);
    model().reqWear(first);
    await client.tap("EquipHasView", "win.btn_Sell");
    if (client.isSeen("AlertView")) await client.tap("AlertView", "yesBtn");
    await client.wait(3);
    expect(model().getWearEquipByType(first.type)?.uuid).toBe(first.uuid);
    // Only this batch is checked, because the piece that was taken off may still be waiting.
    expect(
      model()
        .getEquipTempList()
        .filter(({ uuid }) => uuid in equipData),
    ).toEqual([]);
  });

  test("on a slow connection the reply to a sale doesn't close the comparison of the next piece of equipment", async () => {
    await client.enterNew("oneHour");
    await client.command("FurnaceLevelUp", 8);
    await client.request("Furnace_GetEquipByCount", { count: 4 });
    await tapFurnace();
    await client.screen("EquipHasView");
    await client.wait(0.4);
    const [sold] = model().getFirstBatch();
    await client.tap("EquipHasView", "win.list_equip.0");
    await client.screen(COMPARISON);
    await client.wait(0.4);
    client.sandbox.game.faults.set({ slow: 1500 }, 3000);
    await client.tap(COMPARISON, "btnSell");
    if (client.isSeen("AlertView")) await client.tap("AlertView", "yesBtn");
    await client.tap(COMPARISON, "win.frame.closeButton");
    await client.wait(0.4);
    await client.tap("EquipHasView", "win.list_equip.1");
    // The reply to the sale is still on its way, so the sold piece counts as waiting while the
    // next one is already compared.
    expect([client.isSeen(COMPARISON), model().isWaiting(sold)]).toEqual([true, true]);
    await client.wait(3);
    expect([client.isSeen(COMPARISON), model().isWaiting(sold)]).toEqual([true, false]);
  });

  test("a piece of equipment that is finished while a window is open waits behind a button, also when the reply is late", async () => {
    // The delay makes the piece arrive only after the other window has opened.
    client.sandbox.game.faults.set({ slow: 1500 }, 500);
    await tapFurnace();
    await client.open("BagView");
    await client.wait(5);
    expect(client.isSeen(COMPARISON)).toBe(false);
    await client.close("BagView");
    await client.tap("MainUIView", "equipMakeItem.equipWaitLookBtn");
    await client.screen(COMPARISON);
    expect(model().getEquipTempList()).toHaveLength(1);
  });
});
