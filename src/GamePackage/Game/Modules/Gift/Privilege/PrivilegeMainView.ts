/*
 * Lists the privilege cards on sale, shows one of them large and lets the player claim all daily
 * rewards with one button. Each rebuild takes the cards from `PrivilegeModel`, sorts them and
 * keeps the array, which scrolling later uses to turn a row's index into a card. Cards that scroll
 * into view are only collected, and the model hears of them when the page exits, so scrolling
 * alone doesn't put out their red dots. A `gift_change` for the privilege activity rebuilds the
 * list.
 */
import { StringUtil } from "#core";
import {
  ActivityType,
  DateUtil,
  DynamicConfigData,
  ModelManager,
  MoneyUtil,
  type PrivilegeCardType,
  RedManager,
  RollTips,
  serverTime,
  tabPageOf,
} from "#game";
import type { Part } from "#uikit";
import { redOfCard } from "./PrivilegeModel";

/** With more cards, the list would cover the sideboard. */
const MAX_CARDS_WITH_SIDEBOARD = 4;
/** On the card that is shown large. */
const SHOWN_EFFECTS = 2;

const [FRONT, ROW] = ["ui://ActivityEnter/PrivilegeFront", "ui://ActivityEnter/PrivilegeRow"];

/** The first card that the player doesn't own is shown large; permanent cards with nothing left to buy come last. */
export class PrivilegeMainView extends tabPageOf("ActivityEnter/PrivilegeMainView") {
  /**
   * In the order of the rows: the index of a row must find its card here.
   */
  private cards: PrivilegeCardType[] = [];
  private readonly seen = new Set<PrivilegeCardType>();

  override _initUI() {
    this.ui.list_info.setArrow({ bottomArrowp: this.ui.more });
    this.updateUI();
    this.ui.list_info.regScrollFunc(() => this.markVisibleCards());
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.updateUI();
  }

  /** Cards that were visible no longer count as new. */
  override _exit() {
    // Catches the cards that were visible without any scrolling, which the scroll listener never
    // reported.
    if (this.inited) this.markVisibleCards();
    for (const card of this.seen) ModelManager.PrivilegeModel.setOpenType(card);
  }

  /**
   * A card counts as seen once the middle of its row lies inside the visible part of the list. A
   * row at y 250 with a height of 100, scrolled by 200, has its middle at 100.
   */
  private markVisibleCards() {
    const { list_info } = this.ui;
    const top = list_info.scrollPane?.posY ?? 0;
    for (const [i, row] of list_info.getRows().entries()) {
      const middle = row.y + row.height / 2 - top;
      if (middle > 0 && middle < list_info.height) this.seen.add(this.cards[i]);
    }
  }

  private updateUI() {
    const model = ModelManager.PrivilegeModel;
    const { list_info, btn_oneKey, sideboard } = this.ui;
    const cards = cardsOnSale();
    this.cards = cards;
    const hasRewards = cards.some((card) => model.isHaveRewwad(card));
    // Undefined if the player owns every card on sale; then no index matches and all rows are of
    // the `ROW` kind.
    const front = cards.find((card) => !model.hasBuy(card));
    // The sort is stable, so cards with the same place keep the order of the gift table. With A
    // owned and timed, B and D not owned and C complete, the places 0, -1, 0, 1 turn A, B, D, C
    // into B, A, D, C. It also reorders `this.cards`, which is the same array.
    const placeOf = (card: PrivilegeCardType) => (card === front ? -1 : Number(isComplete(card)));
    cards.sort((a, b) => placeOf(a) - placeOf(b));
    list_info.setItemProvider((index) => (cards[index] === front ? FRONT : ROW));
    list_info.fill(cards, (row, card) => {
      showCard(row, card);
      // The cast holds because the item provider chose `FRONT` by the same comparison.
      if (card === front) showInFront(row as unknown as Part<"ActivityEnter/PrivilegeFront">, card);
    });
    sideboard.visible = cards.length <= MAX_CARDS_WITH_SIDEBOARD;
    this.setPages({ rewardType: hasRewards ? "waiting" : "none" });
    btn_oneKey.ui.img_red.visible = hasRewards;
    btn_oneKey.addClickListener(() =>
      hasRewards ? model.reqGetDayRewardAll() : RollTips.show(DynamicConfigData.Desc.privilege_tip1),
    );
  }
}

function cardsOnSale() {
  const model = ModelManager.PrivilegeModel;
  return model.getCardIdList(true).filter((card) => !model.getTypeIsHide(card) && model.isCardOpen(card));
}

/**
 * Only a negative `time` means permanent. Zero counts as timed, and so does an id without a row.
 */
const isTimed = (id: number) => (ModelManager.PrivilegeModel.getPrivateCardConfig(id)?.time ?? 0) >= 0;

function isComplete(card: PrivilegeCardType) {
  const model = ModelManager.PrivilegeModel;
  return model.hasBuy(card, true) && !isTimed(model.getCurId(card));
}

/**
 * An expired card is `notOwned`, because `hasBuy` compares its end with the server's time. A timed
 * card stays `timed` even if it has a next grade.
 */
function stateOf(card: PrivilegeCardType) {
  const model = ModelManager.PrivilegeModel;
  if (!model.hasBuy(card)) return "notOwned";
  if (isTimed(model.getCurId(card))) return "timed";
  return model.getNextId(card) ? "upgradable" : "forGood";
}

function showInFront({ ui }: Part<"ActivityEnter/PrivilegeFront">, card: PrivilegeCardType) {
  const { PrivilegeModel: model } = ModelManager;
  const id = model.getCurId(card);
  ui.bannerLoader.url = `UI/ActivityEnter/privilegeFront_${model.getPrivateCardConfig(id)?.icon || card}.png`;
  // `getDes` wraps each text in a list of its own, hence the `flat`.
  ui.txt_effects.text = model.getDes(id).flat().slice(0, SHOWN_EFFECTS).join("\n");
}

function showCard(row: Part<"ActivityEnter/PrivilegeRow">, card: PrivilegeCardType) {
  const { PrivilegeModel: model } = ModelManager;
  const { ui } = row;
  const id = model.getCurId(card);
  const state = stateOf(card);
  const gift = model.giftOf(id);
  // A card without an end gives -1 here, which would make the time left negative.
  const { day } = DateUtil.getTimeLeftInfo(Math.max(0, model.getEndSec(id) - serverTime()));
  row.setPages({ activeCtrl: state, timeCtrl: state === "timed" ? "yes" : "no" });
  // A timed card with less than a full day left shows 1, not 0.
  ui.txt_time.text =
    state === "timed" ? StringUtil.format(DynamicConfigData.Desc.Privilege_time1, day || 1) : "";
  ui.bannerLoader.url = `UI/ActivityEnter/privilege_${model.getPrivateCardConfig(id)?.icon || card}.png`;
  ui.txt_name.text = gift?.name ?? "";
  ui.txt_desc.text = gift?.desc ?? "";
  ui.btn_price.text = gift ? MoneyUtil.labelOf(gift) : "";
  RedManager.register(redOfCard(card), ui.img_red);
  row.addClickListener(() => model.openModule(card));
}
