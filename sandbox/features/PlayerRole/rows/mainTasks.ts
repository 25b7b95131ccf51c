/*
 * Templates for tasks to train attack and hp and to reach a player level, with targets computed
 * from the chapters won.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { levelAt, opensAt, roundToSignificant, TASK_DEMAND, trainingLevelAt } from "../../../balance";
import type { TaskTemplate } from "../../MainTask/taskTemplates";

/**
 * The attribute goes into `p1`, because the `AttrLevel` measure takes the highest trained level if
 * it gets no attribute.
 */
const training = (attribute: FightAttrType, name: string): TaskTemplate => ({
  recordType: RecordType.AttrLevel,
  p1: attribute,
  tag: attribute,
  desc: `${name}练到%s级`,
  from: 0,
  // A new player is at level 1 and has gold for two more.
  target: (won) => Math.max(3, roundToSignificant(TASK_DEMAND * trainingLevelAt("long", won))),
});

export default [
  training(FightAttrType.attack, "攻击"),
  training(FightAttrType.hp, "生命"),
  {
    recordType: RecordType.PlayerLevel,
    desc: "等级达到%s级",
    from: opensAt.autoRefining,
    // Unlike training, this has no minimum target.
    target: (won) => Math.round(TASK_DEMAND * levelAt(won)),
  },
] satisfies TaskTemplate[];
