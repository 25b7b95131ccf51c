import { textOf } from "../../Configs/DynamicConfigData";
import { ColorUtil } from "../Utils/ColorUtil";

/** The word for a quality, marked up in its colour. */
export const qualityWord = (quality: number) =>
  ColorUtil.formatColorString1(textOf(`equip_quality_${quality}`), ColorUtil.getItemColorStr(quality));
