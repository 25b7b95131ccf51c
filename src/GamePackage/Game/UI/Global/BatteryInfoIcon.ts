/*
 * Shows the battery's level and whether it is charging, asked for at the start and then at a fixed
 * interval; on hosts other than WeChat it hides itself and schedules nothing.
 */
import { host } from "#host";
import type { UIObject, UIProgressBar } from "#uikit";
import { Widget } from "./Widget";

const UPDATE_INTERVAL = 5;

export class BatteryInfoIcon extends Widget<{ img_chargeIcon: UIObject; pg_level: UIProgressBar }> {
  override _initUI() {
    if (host.kind !== "wechat") return this.setVisible(false);
    this.ui.pg_level.max = 100;
    this.update();
    this.schedule(this.update, UPDATE_INTERVAL);
  }

  private readonly update = () => {
    host.app?.getBatteryInfo?.({
      success: this.whileOpen(({ level, isCharging }) => {
        this.ui.img_chargeIcon.visible = isCharging;
        this.ui.pg_level.value = Math.max(level, 0);
      }),
    });
  };
}
