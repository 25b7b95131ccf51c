/*
 * Lists the tasks of the invitation event: one that can be fulfilled seven times and three that
 * are fulfilled once.
 */
import { amountOf, itemAmount, type ResourceAmount } from "../../currenciesAndMaterials";
import { BOX_CODE } from "../Bag/boxFormat";
import { diamonds } from "../Gift/giftFormat";

export enum ShareTaskType {
  Share = 1,
  Newcomers = 2,
}

/**
 * `value` is a total, so the same five newcomers fulfil all three tasks.
 */
const newcomers = (id: number, value: number, reward: ResourceAmount[]) => ({
  id,
  type: ShareTaskType.Newcomers,
  name: value === 1 ? "邀请一位新朋友" : `邀请${value}位新朋友`,
  times: 1,
  value,
  reward,
});

/**
 * Claims are stored by `id`, so ids must stay the same.
 */
export const tasks = [
  { id: 1, type: ShareTaskType.Share, name: "每天邀请一次", times: 7, value: 0, reward: [diamonds(10)] },
  newcomers(2, 1, [diamonds(20), amountOf("skillTickets", 10)]),
  newcomers(3, 3, [diamonds(30), amountOf("petTickets", 10)]),
  newcomers(4, 5, [diamonds(50), itemAmount(BOX_CODE.redPacket)]),
];
