// Widgets for all windows. sandbox/features/Shared/README.md describes most of them, with their designs.
import type { UILoader } from "#uikit";
import { BindManager } from "../../FMVC/Core/BindManager";
import { registerFeature } from "../../FMVC/Core/registerFeature";
import { AttrRow } from "./AttrRow";
import { BatteryInfoIcon } from "./BatteryInfoIcon";
import { ButtonList } from "./ButtonList";
import { CompletionSeal } from "./CompletionSeal";
import { CostBar } from "./CostBar";
import { CostButton } from "./CostButton";
import { CostIcon } from "./CostIcon";
import { CostItem } from "./CostItem";
import { CostCell, CostRow, RewardRow } from "./costAndRewardRows";
import { DoubleRed } from "./DoubleRed";
import { EmptyList } from "./EmptyList";
import { EquipItemCell } from "./EquipItemCell";
import { FigureStage } from "./FigureStage";
import { ItemCell } from "./ItemCell";
import { LihuiDisplay } from "./LihuiDisplay";
import { MagicEquipItemCell } from "./MagicEquipItemCell";
import { MoneyBar } from "./MoneyBar";
import { MoneyItem } from "./MoneyItem";
import { NumberComp } from "./NumberComp";
import { PlayerCell } from "./PlayerCell";
import { RoleModelItem } from "./RoleModelItem";
import { SkillCell } from "./SkillCell";
import { SwitchButton } from "./SwitchButton";
import { StarCom, StarRow } from "./stars";
import { TextInput } from "./TextInput";
import { ClaimCell, PassRow, TaskRow } from "./taskAndBattlePassRows";

export * from "./AttrRow";
export * from "./BatteryInfoIcon";
export * from "./ButtonList";
export * from "./ChatTextCell";
export * from "./CompletionSeal";
export * from "./CostBar";
export * from "./CostButton";
export * from "./CostIcon";
export * from "./CostItem";
export * from "./chatMarkup";
export * from "./costAndRewardRows";
export * from "./DoubleRed";
export * from "./EmptyList";
export * from "./EquipItemCell";
export * from "./FigureStage";
export * from "./ItemCell";
export * from "./LihuiDisplay";
export * from "./MagicEquipItemCell";
export * from "./MoneyBar";
export * from "./MoneyItem";
export * from "./NumberComp";
export * from "./PlayerCell";
export * from "./QualityCell";
export * from "./ResourceWidget";
export * from "./RoleModelItem";
export * from "./SkillCell";
export * from "./SwitchButton";
export * from "./stars";
export * from "./TextInput";
export * from "./taskAndBattlePassRows";
export * from "./Widget";

/**
 * The keys are the class names, and callers bind by them, as in `BindManager.bindItemCell`;
 * renaming a class here changes what they must call. `ChatTextCell`, `QualityCell`,
 * `ResourceWidget` and `Widget` are exported above but not listed. `CostIcon` is left out too,
 * because it is made from a picture and gets its own function at the end.
 */
const binders = {
  AttrRow,
  BatteryInfoIcon,
  ButtonList,
  ClaimCell,
  CompletionSeal,
  CostBar,
  CostButton,
  CostCell,
  CostItem,
  CostRow,
  DoubleRed,
  EmptyList,
  EquipItemCell,
  FigureStage,
  ItemCell,
  LihuiDisplay,
  MagicEquipItemCell,
  MoneyBar,
  MoneyItem,
  NumberComp,
  PassRow,
  PlayerCell,
  RewardRow,
  RoleModelItem,
  SkillCell,
  StarCom,
  StarRow,
  SwitchButton,
  TaskRow,
  TextInput,
};

declare global {
  // Derived from the object above, so a widget added there gets its type without a second edit.
  interface Binders extends Instances<typeof binders> {}

  // Written by hand, since the argument is a `UILoader` and `CostIcon` has no entry in `binders`.
  interface PictureBinders {
    bindCostIcon(picture: UILoader): CostIcon;
  }
}

// Registration is a side effect of loading this module: importing a single widget from its own
// file doesn't bring it about.
registerFeature({ binders });
// Must agree with the signature declared in `PictureBinders`. Each call makes a new `CostIcon`,
// even for a picture that already has one; nothing is remembered here.
BindManager.bindCostIcon = (picture) => new CostIcon(picture);
