import { GamePlayType } from "../../../../src/GamePackage/Configs/GameDefType/GamePlayType";
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { FIRST_MOUNT_FLOOR, opensAt, TOWER_FLOORS, towerChapter } from "../../../balance";
import { delayedStep, type TaskTemplate } from "../../MainTask/taskTemplates";

const climbing: TaskTemplate = {
  recordType: RecordType.GamePlayJoin,
  p1: GamePlayType.Tower,
  desc: "通关试炼塔第%s层",
  module: "Pata",
  from: opensAt.tower,
  target: delayedStep(towerChapter, TOWER_FLOORS, opensAt.tower),
  firstTry: 1,
};

export default [
  climbing,
  // The floor that gives the first mount has a task of its own, because the repeated tasks only reach it later.
  {
    ...climbing,
    from: Math.floor(towerChapter(FIRST_MOUNT_FLOOR)),
    firstTry: FIRST_MOUNT_FLOOR,
    isTry: true,
  },
];
