import { type Point, Tween, tween } from "#engine";
import { clamp } from "#game";
import type { Part } from "#uikit";
import { type GuideRecord, parseNumbers } from "../guideTableTypes";
import type { Placing } from "./pointerPosition";

const DIMMING = 0.5;
const BOBBING = { rotation: 0, dx: 6, dy: -6, seconds: 0.4 };
const PULSE = { from: 0.7, seconds: 0.4 };
/** How far the mask extends beyond the page in px, to cover the margins of tall screens and wide windows. */
const BEYOND = 2400;
/** In UI units: between the speech bubble and the page's sides, and between the bubble's tip and its corners. */
const [BUBBLE_MARGIN, TIP_MARGIN] = [8, 34];

/** Px between the highlighted area and its frame. */
const EDGE = 4;

/** Px that the hand needs to the right of its fingertip and below it. */
const HAND_ROOM = { x: 84, y: 104 };

/** What a guide points with: a dark mask with a highlighted hole, a hand with a glow, and a speech bubble. */
export class Pointer {
  private readonly ui;
  readonly masks;
  private bubbleRect: number[] = [];

  constructor(private readonly page: Part<"Guide/GuideType2View">) {
    this.ui = page.ui;
    this.masks = [page.ui.touch0, page.ui.touch1, page.ui.touch2, page.ui.touch3];
  }

  place({ hole, hand }: Placing) {
    const { x, y, width, height } = hole;
    const [right, bottom] = [this.page.width + BEYOND, this.page.height + BEYOND];
    const around = [
      [-BEYOND, -BEYOND, right, y],
      [-BEYOND, y + height, right, bottom],
      [-BEYOND, y, x, y + height],
      [x + width, y, right, y + height],
    ];
    for (const [i, [left, top, toX, toY]] of around.entries()) {
      this.masks[i].setPosition(left, top);
      this.masks[i].setSize(toX - left, toY - top);
    }
    this.ui.$window.setPosition(x, y);
    this.ui.$window.setSize(width, height);
    this.frame(hole);
    this.ui.$hand.setPosition(hand.x, hand.y);
    this.ui.$guang.setPosition(hand.x, hand.y);
    this.placeBubble();
  }

  /** Stays within the screen if the hole touches its side. */
  private frame({ x, y, width, height }: Placing["hole"]) {
    const { edge } = this.ui.$window.ui;
    const [left, top] = [Math.max(-EDGE, -x), Math.max(-EDGE, -y)];
    edge.setPosition(left, top);
    edge.setSize(
      Math.min(width + EDGE, this.page.width - x) - left,
      Math.min(height + EDGE, this.page.height - y) - top,
    );
  }

  /** A weak guide has no mask: touches beside the target pass. */
  showMask({ isWeak, viewAlpha }: GuideRecord) {
    const alpha = viewAlpha ?? DIMMING;
    for (const mask of this.masks) Object.assign(mask, { visible: !isWeak, alpha });
    this.ui.$window.visible = true;
    this.ui.$window.ui.edge.visible = !isWeak && alpha > 0;
  }

  /** `false` also closes the hole in the mask. */
  point(isPointing: boolean) {
    const { $window: hole, $guang: glow, $text: bubble, $hand: hand } = this.ui;
    const { edge, lid } = hole.ui;
    const [mask] = this.masks;
    for (const part of [edge, glow, bubble, hand]) part.node.isDrawn = isPointing;
    Object.assign(lid, { visible: !isPointing && mask.visible, alpha: mask.alpha });
    if (isPointing) this.page.play("fadein");
  }

  showBubble({ text, textRect }: GuideRecord) {
    this.ui.$text.visible = !!text;
    this.ui.$text.text = text ?? "";
    this.bubbleRect = parseNumbers(textRect);
    this.placeBubble();
  }

  /** Called repeatedly, because the target may still be moving. */
  private placeBubble() {
    const { $text: bubble, $hand: hand } = this.ui;
    const [dx, dy, width, height] = this.bubbleRect;
    if (width === undefined) return;
    bubble.setSize(width, height);
    bubble.setPosition(
      clamp(hand.x + dx, BUBBLE_MARGIN, this.page.width - width - BUBBLE_MARGIN),
      hand.y + dy,
    );
    bubble.setPages({ tip: dy > 0 ? "up" : "down" });
    for (const tip of [bubble.ui.tipUp, bubble.ui.tipDown])
      tip.x = clamp(hand.x - bubble.x, TIP_MARGIN, width - TIP_MARGIN);
  }

  showGlow() {
    const { $guang: glow } = this.ui;
    glow.visible = true;
    glow.setScale(PULSE.from);
    const pulse = tween(glow).to(PULSE.seconds, { scaleX: 1, scaleY: 1 }, "sineInOut");
    pulse.to(PULSE.seconds, { scaleX: PULSE.from, scaleY: PULSE.from }, "sineInOut").repeat().start();
  }

  showHand({ directNode }: GuideRecord) {
    const { $hand: hand } = this.ui;
    const [rotation, dx, dy, seconds] = parseNumbers(directNode);
    const across = hand.x + HAND_ROOM.x > this.page.width ? -1 : 1;
    const down = hand.y + HAND_ROOM.y > this.page.height ? -1 : 1;
    this.swing(
      { x: across * (dx || BOBBING.dx), y: -down * (dy || BOBBING.dy) },
      seconds || BOBBING.seconds,
      rotation || BOBBING.rotation,
    );
    hand.ui.finger.setScale(across, down);
  }

  swing(offset: Point, seconds: number, rotation = 0) {
    const { finger } = this.ui.$hand.ui;
    this.ui.$hand.visible = true;
    finger.rotation = rotation;
    finger.setScale(1);
    finger.setPosition(0, 0);
    tween(finger)
      .to(seconds, { x: offset.x, y: offset.y }, "sineInOut")
      .to(seconds, { x: 0, y: 0 }, "sineInOut")
      .repeat()
      .start();
  }

  hideHand() {
    const { $hand: hand, $guang: glow } = this.ui;
    hand.visible = glow.visible = false;
    Tween.stopTarget(hand.ui.finger);
    Tween.stopTarget(glow);
  }
}
