/*
 * Adds ten wishItems to the task prize of the chapter where spirits open.
 */
import { opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import type { TaskPrize } from "../../MainTask/chapterPrizes";

export default [{ chapter: opensAt.spirits, reward: [amountOf("wishItems", 10)] }] satisfies TaskPrize[];
