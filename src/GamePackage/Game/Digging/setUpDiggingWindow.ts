/*
 * Connects the ground panel of a digging window with its counters and the flying prizes. A prize's
 * code goes through `placeOf` to find where its icon lands, while `expect` announces the amount to
 * the counters. The panel needs the flights and the flights' callbacks need the panel, so the
 * flights are built first and their callbacks read `panel` later.
 */
import type { Part, UIObject } from "#uikit";
import { GameResType } from "../../Configs/GameDefType/GameResType";
import { MoneyType } from "../../Configs/GameDefType/MoneyType";
import { BindManager } from "../FMVC/Core/BindManager";
import type { Window } from "../FMVC/Core/Window";
import type { FlightLayer } from "../Utils/IconFlyUtil";
import type { DiggingModel } from "./DiggingModel";
import { toolOf } from "./diggingTools";
import type { GroundPanel } from "./GroundPanel";
import type { MineItemType } from "./groundRules";
import { PrizeFlights } from "./PrizeFlights";
import { ShovelCount } from "./ShovelCount";

const CRYSTALS_PER_ICON = 2;
/** In the currency bar. */
const DIAMOND_INDEX = 1;

interface DiggingWindowOptions<Panel> {
  model: DiggingModel;
  panel: new () => Panel;
  offerVideo(tool: MineItemType): void;
  onRoll(isRolling: boolean, from: number): void;
}

export interface DiggingWidgets<Panel> {
  panel: Panel;
  flights: PrizeFlights;
}

type GroundWindow = Window & {
  ui: {
    gridPanel: Part<"Mine/MineGridPanel">;
    shovels: Part<"Mine/ShovelCount">;
    moneyItem2: Part<"UIPublic/MoneyItemPill">;
    flyIconLoader: FlightLayer;
    btn_close: UIObject;
  };
};

/** What all digging windows share: the ground, the counters, and the prizes that fly from one to the other. */
export function setUpDiggingWindow<Panel extends GroundPanel>(
  window: GroundWindow,
  options: DiggingWindowOptions<Panel>,
): DiggingWidgets<Panel> {
  const { ui } = window;
  // `panel` is a `const` assigned further down, so looking up a tool before `addBind` returns,
  // even from the panel's own `init`, throws a ReferenceError.
  const placeOf = (code: number) => {
    const tool = toolOf(code);
    if (tool) return { object: panel.shelf.plateOf(tool) };
    if (code === MoneyType.Crystal) return { object: ui.moneyItem2.ui.icon, perIcon: CRYSTALS_PER_ICON };
    // Any code that is neither a tool nor crystals ends up here; without a money bar or its pill
    // there is no target.
    const pill = window.moneyBar?.ui.list_money.getItem(DIAMOND_INDEX);
    return pill ? { object: pill.ui.icon } : undefined;
  };
  const shovels = BindManager.bindMoneyItem(ui.shovels.ui.moneyItem1);
  const crystals = BindManager.bindMoneyItem(ui.moneyItem2);
  const flights = new PrizeFlights(ui.flyIconLoader, {
    target: placeOf,
    expect(code, amount) {
      for (const counter of [panel.shelf, shovels, crystals]) counter.expect(code, amount);
    },
  });
  const { offerVideo, onRoll } = options;
  const panel: Panel = BindManager.addBind(options.panel as new () => GroundPanel, ui.gridPanel, {
    flights,
    offerVideo,
    onRoll,
  }) as Panel;
  // Binds the outer component, while `shovels` above is bound to its child, so neither binder
  // replaces the other.
  BindManager.addBind(ShovelCount, ui.shovels, options.model);
  crystals.setData(MoneyType.Crystal, GameResType.Money);
  ui.btn_close.addClickListener(() => window.closeView());
  return { panel, flights };
}
