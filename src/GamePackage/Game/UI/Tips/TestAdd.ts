/*
 * Binds three buttons that send a request for 1, 10 or 100 of the given code, and hides the whole
 * part in release builds.
 */
import { globals } from "../../../../main/globals";
import { GameResType } from "../../../Configs/GameDefType/GameResType";
import { TestType } from "../../../Configs/GameDefType/TestType";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { binderOf } from "../../FMVC/Core/viewBaseClasses";

const FIRST_ITEM = 100;

/** Buttons for developers that give the player an item or a currency. */
export class TestAdd extends binderOf("UIPublic/TestAdd") {
  setData(code: number) {
    const { btn_add1, btn_add2, btn_add3 } = this.ui;
    this.view.visible = !globals.__IS_RELEASE__;
    // The code alone decides the type: 99 is sent as Money, 100 as Item.
    const type = code < FIRST_ITEM ? GameResType.Money : GameResType.Item;
    for (const [button, amount] of [
      [btn_add1, 1],
      [btn_add2, 10],
      [btn_add3, 100],
    ] as const)
      button.addClickListener(() =>
        ModelManager.PlayerModel.sendProtocol({
          type: TestType.AddRas,
          1: type,
          2: code,
          3: amount,
          4: String(amount),
        }),
      );
  }
}
