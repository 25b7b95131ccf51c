import { later, type Point, tween } from "#engine";
import { createPart, UILoader, type UIObject } from "#uikit";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { screenCenterOf } from "../UI/Tips/positionBubble";
import { ColorUtil } from "../Utils/ColorUtil";
import { type FlightLayer, IconFlyUtil } from "../Utils/IconFlyUtil";
import type { DigPrize } from "./DiggingModel";

const [ICON_INTERVAL_SECONDS, HOP_SECONDS] = [0.02, 0.26];
const HOP_HEIGHT = 46;
const PRIZE_SIZE = 100;
const MAX_ICONS = 50;
const [CLOSE, WIDE] = [10, 50];
/** Its colour is used for the bonus amount. */
const BONUS_QUALITY = 5;

interface PrizeCounters {
  /** Where the item's amount is shown. `perIcon`: how many of the item one flying icon stands for. */
  target(code: number): { object: UIObject; perIcon?: number } | undefined;
  /**
   * Leaves this amount out of the counter while its icons are flying. Called with the negative amount when they land.
   */
  expect(code: number, amount: number): void;
}

/** A dug-up prize jumps out of its cell, shows its amount, and flies to where it is counted. */
export class PrizeFlights {
  constructor(
    private readonly layer: FlightLayer,
    private readonly counters: PrizeCounters,
  ) {}

  expect(prizes: readonly DigPrize[]) {
    for (const { code, amount, amountEx = 0 } of prizes) this.counters.expect(code, amount + amountEx);
  }

  /** `from` is a screen position. `picture` shows the prize as it was in the ground. */
  fly(prize: DigPrize, from: Point, picture: string) {
    const { amount, amountEx = 0 } = prize;
    this.hop(picture, from, () => {
      this.rise(prize, amount, from, 0);
      if (amountEx > 0) this.rise(prize, amountEx, { x: from.x + 24, y: from.y + 34 }, BONUS_QUALITY);
      this.send(prize, from);
    });
  }

  private hop(picture: string, from: Point, then: () => void) {
    const loader = this.layer.addChild(new UILoader());
    loader.setSize(PRIZE_SIZE, PRIZE_SIZE);
    loader.setPivot(0.5, 0.5, true);
    loader.url = picture;
    const { x, y } = this.layer.globalToLocal(from);
    loader.setPosition(x, y);
    const land = () => {
      loader.dispose();
      then();
    };
    tween(loader).jump(HOP_SECONDS, -HOP_HEIGHT).call(land).start();
  }

  private rise({ type, code }: DigPrize, amount: number, at: Point, quality: number) {
    const text = this.layer.addChild(createPart("Mine/itemAddEff"));
    const { x, y } = this.layer.globalToLocal(at);
    text.setPosition(x, y - HOP_HEIGHT);
    text.ui.icon.url = ItemConfiger.getItemIconByCode(code, type, true);
    text.ui.txt_num.text = `+${amount}`;
    if (quality > 0) text.ui.txt_num.color = ColorUtil.itemColor[quality];
    text.play("start", () => text.dispose());
  }

  private send({ type, code, amount, amountEx = 0 }: DigPrize, from: Point) {
    const { object, perIcon = 1 } = this.counters.target(code) ?? {};
    const arrive = () => this.counters.expect(code, -amount - amountEx);
    if (!object) return arrive();
    const icons = Math.min(Math.ceil(amount / perIcon), MAX_ICONS);
    const scatter = icons < 3 ? CLOSE : WIDE;
    const to = screenCenterOf(object);
    for (let icon = 0; icon < icons; icon++) {
      const start = { x: from.x + randomOffset(scatter), y: from.y + randomOffset(scatter) };
      const onArrival = icon === icons - 1 ? arrive : undefined;
      later(icon * ICON_INTERVAL_SECONDS, () =>
        IconFlyUtil.flyAIconToPos(type, code, start, to, scatter, onArrival, this.layer),
      );
    }
  }

  cancel() {
    IconFlyUtil.cancel(this.layer);
  }
}

const randomOffset = (reach: number) => (Math.random() - 0.5) * 2 * reach;
