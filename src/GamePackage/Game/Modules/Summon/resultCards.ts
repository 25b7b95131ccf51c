// The cards of a result, each on its place in the list.
import { type Point, Tween, tween } from "#engine";
import { BindManager, DynamicConfigData, flashQuality, ItemConfiger, playEffect } from "#game";
import type { Part } from "#uikit";
import { type RevealedReward, SHINING_QUALITY } from "./reveal";

type Card = Part<"Summon/ResultCard">;

const FRAMES = "Spine/UI/kuang_texiao";
/** Seconds. A rare card grows in the middle and is held there before it flies home, all within its pause. */
const TIME = { flight: 0.24, grow: 0.14, hold: 0.12, home: 0.2 };
/** Seconds until a card lies in its place. */
export const LANDING = TIME.grow + TIME.hold + TIME.home;
/** Those that go further land later: seconds for each unit. */
const DELAY = 0.0004;
/** Beside a card of the largest result. */
const SIZE = { small: 0.3, rare: 2.6 };
/** Degrees by which a card spins on its way, outwards. */
const SPIN = 50;

export function drawCard(card: Card, { line, quality, isFirst }: RevealedReward) {
  const item = BindManager.bindItemCell(card.ui.itemCell);
  item.setColorEffectShow(false);
  item.setEntry(line);
  item.setNoAmount(line.amount === 1);
  card.ui.txt_name.text = ItemConfiger.getItemNameByCode(line.code);
  card.ui.effectLoaderUp.visible = false;
  card.setPages({
    colorCtrl: quality >= SHINING_QUALITY ? "shining" : "plain",
    first: isFirst ? "yes" : "no",
    stars: DynamicConfigData.t_GodEquip[line.code]?.stars ?? 0,
  });
  if (quality >= SHINING_QUALITY) playEffect(card.ui.effectLoaderDown, FRAMES, `k${quality - 1}`, true);
}

/** It comes flying from `middle`, as seen from its place, where a rare one shows itself first. `scale` is that of its list. */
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
      .to(TIME.flight + DELAY * Math.hypot(middle.x, middle.y), home, "quadOut")
      .start();
}
