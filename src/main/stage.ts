/*
 * Creates the stage in the design size, shared by importing modules.
 */
import { Stage } from "#engine";
import { AppConfig } from "./AppConfig";

export const stage = new Stage(...AppConfig.designSize);
