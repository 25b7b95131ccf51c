import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

/** Some thirty blows: the ground has rolled a few times by then. */
const metres = () => 30;

export default [
  {
    ...oneTimeTask("mine", "矿洞挖到%s米", { recordType: RecordType.MineDepth, module: "Mine" }),
    target: metres,
    firstTry: metres(),
  },
];
