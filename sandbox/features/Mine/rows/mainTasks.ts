/*
 * Declares one mine task whose target is a constant 30 metres, which is also its `firstTry`.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

/** The first visit usually leads much deeper. */
const metres = () => 30;

export default [
  {
    ...oneTimeTask("mine", "矿洞挖到%s米", { recordType: RecordType.MineDepth, module: "Mine" }),
    target: metres,
    firstTry: metres(),
  },
];
