import { type Point, Tween, tween } from "#engine";
import { BindManager, DynamicConfigData, flashQuality, ItemConfiger, playEffect } from "#game";
import type { Part } from "#uikit";
import { type RevealedReward, SHINING_QUALITY } from "./rewardRevealTiming";

type Card = Part<"Summon/ResultCard">;

const FRAMES = "Spine/UI/kuang_texiao";
/** Seconds. A rare card reaches its cell before the next card appears. */
const TIME = { flight: 0.24, grow: 0.14, hold: 0.12, home: 0.2 };
export const LANDING = TIME.grow + TIME.hold + TIME.home;
/** In addition to `TIME.flight`. */
const SECONDS_PER_PIXEL = 0.0004;
/**
 * Scales. `small`: at which every card appears, relative to its cell. `rare`: to which a rare one then grows, relative
 * to a cell of normal size, because the list may be scaled.
 */
const SIZE = { small: 0.3, rare: 2.6 };
/** Degrees by which a common card turns during its flight. */
const SPIN = 50;

export function drawCard(card: Card, { reward, quality, isFirst }: RevealedReward) {
  const item = BindManager.bindItemCell(card.ui.itemCell);
  item.setColorEffectShow(false);
  item.setEntry(reward);
  item.setNoAmount(reward.amount === 1);
  card.ui.txt_name.text = ItemConfiger.getItemNameByCode(reward.code);
  card.ui.effectLoaderUp.visible = false;
  card.setPages({
    colorCtrl: quality >= SHINING_QUALITY ? "shining" : "plain",
    first: isFirst ? "yes" : "no",
    stars: DynamicConfigData.t_GodEquip[reward.code]?.stars ?? 0,
  });
  if (quality >= SHINING_QUALITY) playEffect(card.ui.effectLoaderDown, FRAMES, `k${quality - 1}`, true);
}

/** From `middle` (relative to the cell) to the cell. `scale`: the cell's, on the screen. */
export function dealCard(card: Card, { quality, isRare }: RevealedReward, middle: Point, scale: number) {
  const home = { x: 0, y: 0, scaleX: 1, scaleY: 1, rotation: 0 };
  const large = SIZE.rare / scale;
  Tween.stopTarget(card);
  card.setPosition(middle.x, middle.y);
  card.setScale(SIZE.small);
  card.rotation = isRare ? 0 : Math.sign(middle.x) * SPIN;
  card.play(isRare ? "rare" : "t0");
  flashQuality(card.ui.effectLoaderUp, quality);
  if (isRare)
    tween(card)
      .to(TIME.grow, { scaleX: large, scaleY: large }, "backOut")
      .delay(TIME.hold)
      .to(TIME.home, home, "quadInOut")
      .start();
  else
    tween(card)
      .to(TIME.flight + SECONDS_PER_PIXEL * Math.hypot(middle.x, middle.y), home, "quadOut")
      .start();
}
