import { type ScheduleHandle, Scheduler } from "#core";
import { AttrbuteConfiger, binderOf, clamp, type FightAttrType, textOf } from "#game";

declare global {
  interface EventNames {
    MainUI_AttrUp: [gain: Gain];
  }
  interface Binders {
    MainUIAttrUpShow: MainUIAttrUpShow;
  }
}

/** The result of buying training levels for an attribute. */
interface Gain {
  id: FightAttrType;
  level: number;
  value: number | string;
  oldValue: number | string;
  /** Middle of the upper edge of the attribute's card, in screen coordinates. */
  pos?: { x: number; y: number };
}

/** After the last gain. */
const SHOW_SECONDS = 1;
/** Distance from the card, in px. */
const LIFT = 100;

/** Factors are usually shown with two decimals, but one level of attack speed adds less than that. */
function gainText(id: FightAttrType, gained: string) {
  const text = AttrbuteConfiger.getAttrShowStr(id, gained);
  return text === "0" ? String(Number(gained) / 10_000) : text;
}

/** Adds up the gains of several taps on the same attribute. */
export class MainUIAttrUpShow extends binderOf("MainUI/MainUIAttrUpShow") {
  private firstGain?: Pick<Gain, "id" | "oldValue">;
  private delayCloseTimer?: ScheduleHandle;

  override _exit() {
    Scheduler.unschedule(this.delayCloseTimer);
  }

  MainUI_AttrUp(_event: string, { id, level, value, oldValue, pos }: Gain) {
    const { win } = this.ui;
    if (this.firstGain?.id !== id) this.firstGain = { id, oldValue };
    win.visible = true;
    win.setPages({ iconType: id - 1 });
    win.ui.txt_attrName.text = textOf(`role_attrName_${id}`);
    win.ui.txt_level.text = `lv.${level}`;
    win.ui.txt_value.text = AttrbuteConfiger.getAttrShowStr(id, value);
    const gained = String(BigInt(value) - BigInt(this.firstGain.oldValue));
    win.ui.attrAdd.ui.txt_add.text = `+${gainText(id, gained)}`;
    win.play("attrUp");
    win.ui.attrAdd.play("attrUp");
    if (pos) this.moveAbove(pos);

    Scheduler.unschedule(this.delayCloseTimer);
    this.delayCloseTimer = Scheduler.scheduleOnce(SHOW_SECONDS, () => {
      win.visible = false;
      this.firstGain = undefined;
    });
  }

  private moveAbove(tap: { x: number; y: number }) {
    const { win } = this.ui;
    const { x, y } = this.view.globalToLocal(tap);
    win.setPosition(clamp(x - win.width / 2, 0, this.view.width - win.width), y - win.height - LIFT);
  }
}
